#include "Common.glsl"

#pragma stage vertex
out vec2 uv;
out vec4 tint;
out vec4 fog;
void main()
{
    vec3 world = worldPosition();
    gl_Position = ViewProjection * vec4(world, 1.0);
    uv = textureUv() * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = Color * _Color;
    fog = fogTo(world);
}

#pragma stage fragment
in vec2 uv;
in vec4 tint;
in vec4 fog;
out vec4 result;
void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
#ifdef SOLID
    if (color.a < 0.5)
        discard;
    color.a = 1.0;
#endif
#ifdef GLOWS
    result = vec4(color.rgb, color.a * (1.0 - fog.a));
#else
    result = vec4(mix(color.rgb, fog.rgb, fog.a), color.a);
#endif
}
