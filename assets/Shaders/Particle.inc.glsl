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

#include "ParticleFragment.inc.glsl"
