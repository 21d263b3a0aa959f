// Lava: unlit, with slowly pulsing brightness.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_WATER
#pragma state cull=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out float heat;
out vec4 fog;
void main()
{
    vec3 worldPos = worldPosition();
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    uv = vec3(textureUv(), Position.w);
    heat = 1.08 + 0.14 * sin(Eye.w * 0.9 + worldPos.x * 0.6) * sin(Eye.w * 0.7 + worldPos.z * 0.5);
    fog = computeFog(worldPos);
}

#pragma stage fragment
in vec3 uv;
in float heat;
in vec4 fog;
out vec4 fragColor;
void main()
{
    vec4 color = sampleAlbedo(uv);
    fragColor = vec4(mix(color.rgb * heat, fog.rgb, fog.a * 0.9), 1.0);
}
