// Solid blocks, plants, leaves and decor of a chunk.
// ONE_SIDED culls back faces; it is used for cubes.
// DISTANT_GROUND: where the vertex colour is red, the ground gets the shades of the distant land around it.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_GRASS _TYPE_LEAF ONE_SIDED UNDERWATER DISTANT_GROUND
#pragma property float _Cutoff 0.5
// First and last leaf layer in the texture array that all cubes share.
#pragma property vector _Leaves 1 0 0 0
// Plants and models fade out before this distance, in blocks.
#pragma property float _MaxDistance 100000
#pragma state cull=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 light;
out vec4 fog;
out float dissolve;
#ifdef DISTANT_GROUND
out vec4 ground; // xyz: position, w: 1 for the ground
#endif
#ifdef SHADOWS
out vec3 shadowedLight;
out vec3 shadowCoord;
#endif
#ifdef UNDERWATER
out vec3 caustics; // xy: position in the pattern, z: strength
#endif
#ifdef _TYPE_GRASS
out float slant; // cotangent of the angle between the plane of the plant and the line of sight, seen from above
#endif
vec2 leafUvOffset(vec3 worldPos)
{
    return sin(worldPos.yz * 0.7 + worldPos.x * 0.5 + Eye.w * vec2(1.3, 1.9)) * 0.04;
}

void main()
{
    vec3 worldPos = worldPosition();
#ifdef _TYPE_GRASS
    // Plants are lit like the ground under them.
    vec3 normal = vec3(0.0, 1.0, 0.0);
#else
    vec3 normal = visibleNormal(worldPos);
#endif
    uv = vec3(textureUv(), Position.w);
#ifdef _TYPE_GRASS
    // Wind bends the tips but not the base, and gusts travel across the world.
    float gust = sin(worldPos.x * 0.35 + worldPos.z * 0.21 + Eye.w * 1.3) * 0.5 + 0.6;
    vec2 sway = vec2(sin(Eye.w * 2.1 + worldPos.x * 1.7 + worldPos.z), cos(Eye.w * 1.7 + worldPos.z * 1.9)) * (0.055 * gust);
    worldPos.xz += sway * clamp(uv.y, 0.0, 1.0);
    // The distance to the plane is the same for all vertices, so the ratio is linear even along a merged row of plants.
    vec3 toEye = Eye.xyz - worldPosition();
    vec3 side = objectToWorldDirection(round(Normal.xyz));
    slant = dot(toEye.xz, vec2(-side.z, side.x)) / max(abs(dot(toEye, side)), 1e-7);
#endif
    // Leaves animate their UVs: moving the vertices would open cracks between merged faces of different sizes.
#if defined(_TYPE_LEAF)
    uv.xy += leafUvOffset(worldPos);
#elif defined(_TEXTURE_ARRAY) && !defined(_TYPE_GRASS)
    if (uv.z >= _Leaves.x && uv.z <= _Leaves.y)
        uv.xy += leafUvOffset(worldPos);
#endif
#ifdef ONE_SIDED
    gl_Position = ViewProjection * vec4(closeCracks(worldPos), 1.0);
    // Back-face culling: collapsing these vertices skips half of the triangles.
    if (isBackFace(worldPos))
        gl_Position = vec4(0.0);
#else
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
#endif
    light = terrainLight(normal, 1.0);
#ifdef SHADOWS
    // Faces that point away from the sun are in their own shadow.
    shadowedLight = terrainLight(normal, 0.0);
    light = mix(shadowedLight, light, 1.0 - Shadow.x * clamp(1.0 - dot(normal, SunDirection.xyz) * 12.0, 0.0, 1.0));
    shadowCoord = toShadowCoord(worldPos, normal);
#endif
#ifdef UNDERWATER
    caustics = vec3(worldPos.xz + worldPos.y * 0.4, min(Color.b * 3.0, 1.0) * _SunLightIntensity * (0.65 + 0.35 * normal.y));
#endif
    fog = computeFog(worldPos);
#ifdef DISTANT_GROUND
    ground = vec4(worldPos, Color.r);
#endif
    dissolve = max(fogDissolve(fog.a), chunkDissolve());
#ifndef ONE_SIDED
    dissolve = max(dissolve, (distance(worldPos, Eye.xyz) - _MaxDistance) * 0.03 + 1.0);
#endif
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec4 fog;
in float dissolve;
#ifdef DISTANT_GROUND
in vec4 ground;
uniform float _DrawDistance;
#endif
#ifdef _TYPE_GRASS
in float slant;

// A plant seen edge-on would be a coloured line.
const float MaxSlant = 9.0;
#endif
#ifdef SHADOWS
in vec3 shadowedLight;
in vec3 shadowCoord;
#endif
#ifdef UNDERWATER
in vec3 caustics;

// Bright moving lines, where waves focus the sunlight.
float causticLines(vec2 position)
{
    position += sin(position.yx * 1.3 + Eye.w * vec2(0.9, 1.1)) * 0.45;
    float waves = sin(position.x * 2.1 + Eye.w * 0.6) + sin(position.y * 2.3 - Eye.w * 0.5) + sin((position.x + position.y) * 1.4 + Eye.w * 0.8);
    float line = max(1.0 - abs(waves), 0.0);
    return line * line * line;
}
#endif
out vec4 fragColor;
void main()
{
    vec4 color = sampleAlbedo(uv);
#ifdef _TYPE_GRASS
    if (abs(slant) > MaxSlant)
        discard;
#endif
    if (color.a < _Cutoff || isDissolved(dissolve))
        discard;
#ifdef DISTANT_GROUND
    // Beside loaded chunks it looks like theirs.
    color.rgb *= mix(1.0, distantShade(ground.xyz), ground.w * clamp((distance(ground.xz, Eye.xz) - _DrawDistance) / 12.0, 0.0, 1.0));
#endif
#ifdef SHADOWS
    color.rgb *= mix(shadowedLight, light, sunVisibility(shadowCoord));
#else
    color.rgb *= light;
#endif
#ifdef UNDERWATER
    color.rgb *= 1.0 + causticLines(floor(caustics.xy * 16.0) / 16.0) * caustics.z * 0.7;
#endif
    fragColor = vec4(mix(expose(color.rgb), fog.rgb, fog.a), 1.0);
}
