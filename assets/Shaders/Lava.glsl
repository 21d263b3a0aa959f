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
    gl_Position = liquidClipPosition(worldPos);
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
    float broad = valueNoise(position * 0.23 + Eye.w * 0.03);
    float heat = broad * 0.55 + valueNoise(mat2(0.7, 0.5, -0.5, 0.7) * position + broad * 2.0 - Eye.w * 0.06) * 0.45;
    // Bands of colour, with edges roughened by the texture, keep the look of pixel art.
    vec3 albedo = sampleAlbedo(uv).rgb;
    float near = 1.0 - smoothstep(2.0, 12.0, flow.z);
    heat = floor((heat + (albedo.g - 0.35) * 0.22 * near) * 11.0 + 0.5) / 11.0;
    vec3 patches = mix(vec3(0.5, 0.1, 0.07), vec3(0.95, 0.36, 0.09), smoothstep(0.2, 0.5, heat)) + vec3(0.15, 0.42, 0.16) * smoothstep(0.5, 0.85, heat);
    // The texture repeats every block, which shows as a grid; the patches don't repeat.
    vec3 color = mix(patches, albedo, 0.12 * near);
    fragColor = vec4(mix(color, fog.rgb, fog.a), 1.0);
}
