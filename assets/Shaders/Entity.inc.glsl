// Shared by the entity shaders. _Light is the light level at the entity's position, _Lamp that of torches and lamps alone; _Cull 0 makes it double-sided.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma property color _Emission 0 0 0 0
#pragma property float _Light 1
#pragma property float _Lamp 0
#pragma property float _Cutoff 0.5
#pragma property float _Cull 2
#define SKINNING 1
#include "Common.glsl"

#pragma stage vertex
out vec2 uv;
out vec4 tint;
out vec4 fog;
#ifdef SHADOWS
out vec3 shadowCoord;
#endif
void main()
{
    vec3 worldPos = worldPosition();
    vec3 normal = worldNormal();
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    uv = textureUv() * _MainTex_ST.xy + _MainTex_ST.zw;
    // Half-Lambert blend from ambient to sun colour, slightly brighter on upward faces.
    float sun = dot(normal, SunDirection.xyz) * 0.5 + 0.5;
    vec3 light = mix(AmbientColor.rgb, SunColor.rgb, sun) * (0.82 + 0.18 * normal.y);
    light *= _Light;
    light += lampLight(_Lamp) * (0.88 + 0.12 * normal.y) * (1.0 - 0.95 * clamp(light, 0.0, 1.0));
#ifdef FIXED_LIGHT
    light = _Light * vec3(0.88 + 0.2 * dot(normal, vec3(0.45, 0.6, 0.65)));
#endif
    // Figures use the vertex colour for their outline.
    tint = (isSkinned() ? vec4(1.0) : Color) * _Color * vec4(light, 1.0);
#ifdef FIXED_LIGHT
    fog = vec4(0.0);
#else
    fog = computeFog(worldPos);
#endif
#ifdef SHADOWS
    shadowCoord = toShadowCoord(worldPos, normal);
#endif
}

#pragma stage fragment
in vec2 uv;
in vec4 tint;
in vec4 fog;
#ifdef SHADOWS
in vec3 shadowCoord;
#endif
out vec4 fragColor;
void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
#if defined(SHADOWS) && !defined(FIXED_LIGHT)
    color.rgb *= mix(vec3(0.62, 0.66, 0.76), vec3(1.0), sunVisibility(shadowCoord));
#endif
#ifdef TRANSPARENT
    fragColor = vec4(mix(expose(color.rgb) + _Emission.rgb, fog.rgb, fog.a), color.a);
#else
    if (color.a < _Cutoff)
        discard;
    fragColor = vec4(mix(expose(color.rgb) + _Emission.rgb, fog.rgb, fog.a), 1.0);
#endif
}
