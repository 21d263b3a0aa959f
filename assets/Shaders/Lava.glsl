// Lava: unlit, with slowly drifting hot and cool patches.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_WATER
#pragma state cull=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 flow; // xy: position in the pattern of patches, z: distance from the camera
out vec4 fog;
void main()
{
    vec3 worldPos = worldPosition();
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    uv = vec3(textureUv(), Position.w);
    flow = vec3(worldPos.xz + worldPos.y * 0.6, distance(worldPos, Eye.xyz));
    fog = computeFog(worldPos);
}

#pragma stage fragment
in vec3 uv;
in vec3 flow;
in vec4 fog;
out vec4 fragColor;

float hash(vec2 cell)
{
    vec2 mixed = fract(cell * vec2(0.3183, 0.3679) + 0.1) * 23.0;
    return fract(mixed.x * mixed.y * (mixed.x + mixed.y));
}

float valueNoise(vec2 position)
{
    vec2 cell = floor(position);
    vec2 blend = smoothstep(0.0, 1.0, position - cell);
    return mix(mix(hash(cell), hash(cell + vec2(1.0, 0.0)), blend.x), mix(hash(cell + vec2(0.0, 1.0)), hash(cell + 1.0), blend.x), blend.y);
}

void main()
{
    vec2 position = floor(flow.xy * 8.0) / 8.0;
    float broad = valueNoise(position * 0.17 + Eye.w * 0.03);
    float heat = broad * 0.55 + valueNoise(mat2(0.5, 0.35, -0.35, 0.5) * position + broad * 2.0 - Eye.w * 0.06) * 0.45;
    vec3 patches = mix(vec3(0.5, 0.1, 0.07), vec3(0.95, 0.36, 0.09), smoothstep(0.2, 0.5, heat)) + vec3(0.25, 0.5, 0.2) * smoothstep(0.5, 0.85, heat);
    // The texture repeats every block, which shows as a grid from afar; the patches don't repeat.
    vec3 color = mix(sampleAlbedo(uv).rgb * (0.8 + 0.55 * heat), patches, 0.35 + 0.65 * smoothstep(3.0, 16.0, flow.z));
    fragColor = vec4(mix(color, fog.rgb, fog.a), 1.0);
}
