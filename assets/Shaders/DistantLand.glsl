// The land beyond the loaded chunks. Vertex colours: albedo, and in alpha what it is: 1 solid, 0 water, 0.5 lava.
// UV: the way to the root of a tree or building in blocks, and 0 for the ground.
// Drawn after the loaded chunks, which hide most of it.
#pragma queue 2430
#include "Terrain.glsl"

#pragma stage vertex
uniform float _GroundDistance; // as _DrawDistance, but shorter while chunks are loading
out vec3 position;
out vec3 color;
out vec4 fog;
out vec2 dissolve; // x: into the fog, y: 1 if the loaded chunks hide it
void main()
{
    vec3 worldPos = worldPosition();
    vec2 toRoot = textureUv();
    // Chunks dissolve only in the last 16 blocks. Before that, the ground sinks, or its coarse columns would stand out of the loaded hills.
    if (toRoot == vec2(0.0) && Color.a > 0.75)
        worldPos.y -= clamp(_GroundDistance - 16.0 - distance(worldPos.xz, Eye.xz), 0.0, 8.0);
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    vec3 normal = worldNormal();
    vec3 view = normalize(worldPos - Eye.xyz);
    if (Color.a > 0.75)
        color = Color.rgb * daylight(normal, 1.0);
    else if (Color.a > 0.25)
        color = vec3(0.9, 0.33, 0.1);
    else
    {
        float grazing = 1.0 - abs(view.y);
        color = mix(vec3(0.01, 0.3, 0.48) * daylight(normal, 1.0), skyGradient(vec3(view.x, abs(view.y), view.z)), 0.05 + grazing * grazing * (0.3 + 0.6 * grazing));
    }
    position = worldPos;
    // No part of a tree is clearer than its trunk. Otherwise, the inner half of the crown would hang in the air at the edge of the world.
    vec3 root = worldPos + vec3(toRoot.x, 0.0, toRoot.y);
    fog = computeFog(worldPos);
    fog.a = max(fog.a, fogAmount(root, distance(root, Eye.xyz)));
    // A tree appears where a loaded chunk disappears, but the ground before that: it is also what the gaps between chunks show.
    float hidden = toRoot == vec2(0.0) ? (_GroundDistance - distance(worldPos.xz, Eye.xz)) * 0.25 - 5.0 : 1.0 - chunkTransition(root.xz);
    dissolve = vec2(fogDissolve(fog.a), hidden);
    // Loaded chunks cover the ground even where its coarse columns stand out of a cliff: its depth is that of a point some blocks behind.
    if (toRoot == vec2(0.0) && distance(worldPos.xz, Eye.xz) < _DrawDistance && gl_Position.w > 0.0)
    {
        vec4 behind = ViewProjection * vec4(worldPos + view * 12.0, 1.0);
        gl_Position.z = behind.z / behind.w * gl_Position.w;
    }
    // All corners of a tree or building share its root.
    if (toRoot != vec2(0.0) && hidden >= 1.0)
        gl_Position = vec4(0.0);
}

#pragma stage fragment
in vec3 position;
in vec3 color;
in vec4 fog;
in vec2 dissolve;
out vec4 fragColor;

void main()
{
    if (isDissolved(dissolve.x) || isDissolved(dissolve.y))
        discard;
    fragColor = vec4(mix(expose(color * distantShade(position)), fog.rgb, fog.a), 1.0);
}
