#include "Common.glsl"

#pragma stage vertex
out vec2 uv;
out vec4 tint;
out vec4 fog;
void main()
{
    vec3 worldPos = worldPosition();
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    uv = textureUv() * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = Color * _Color;
    fog = computeFog(worldPos);
}

#pragma stage fragment
in vec2 uv;
in vec4 tint;
in vec4 fog;
out vec4 fragColor;
void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
#ifdef ALPHA_TEST
    if (color.a < 0.5)
        discard;
    color.a = 1.0;
#endif
#ifdef ADDITIVE
    fragColor = vec4(color.rgb, color.a * (1.0 - fog.a));
#else
    fragColor = vec4(mix(color.rgb, fog.rgb, fog.a), color.a);
#endif
}
