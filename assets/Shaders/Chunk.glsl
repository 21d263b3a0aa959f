// Solid blocks, plants, leaves and decor of a chunk.
// ONE_SIDED is for cubes, whose backs nobody sees.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_GRASS _TYPE_LEAF ONE_SIDED
#pragma property float _Cutoff 0.5
// The first and the last layer with leaves, in the texture array that all cubes share.
#pragma property vector _Leaves 1 0 0 0
#pragma state cull=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 light;
out vec4 fog;
#ifdef SHADOWS
out vec3 shade;
out vec3 sunPlace;
#endif
vec2 rustle(vec3 world)
{
    return sin(world.yz * 0.7 + world.x * 0.5 + Eye.w * vec2(1.3, 1.9)) * 0.04;
}

void main()
{
    vec3 world = worldPosition();
#ifdef _TYPE_GRASS
    // Plants are as bright as the ground that they stand on.
    vec3 side = vec3(0.0, 1.0, 0.0);
#else
    vec3 side = visibleSide(world);
#endif
    uv = vec3(textureUv(), Position.w);
#ifdef _TYPE_GRASS
    // Stems stand still, tips lean with the wind, and gusts run over the land.
    float gust = sin(world.x * 0.35 + world.z * 0.21 + Eye.w * 1.3) * 0.5 + 0.6;
    vec2 lean = vec2(sin(Eye.w * 2.1 + world.x * 1.7 + world.z), cos(Eye.w * 1.7 + world.z * 1.9)) * (0.055 * gust);
    world.xz += lean * clamp(uv.y, 0.0, 1.0);
#endif
    // Leaves rustle within their picture: joined faces of different sizes would tear apart if their corners moved.
#if defined(_TYPE_LEAF)
    uv.xy += rustle(world);
#elif defined(_TEXTURE_ARRAY) && !defined(_TYPE_GRASS)
    if (uv.z >= _Leaves.x && uv.z <= _Leaves.y)
        uv.xy += rustle(world);
#endif
#ifdef ONE_SIDED
    gl_Position = ViewProjection * vec4(withoutGaps(world), 1.0);
    // The backs of cubes are never seen; leaving them out here saves half of the drawing.
    if (isBack(world))
        gl_Position = vec4(0.0);
#else
    gl_Position = ViewProjection * vec4(world, 1.0);
#endif
    light = terrainLight(side, 1.0);
#ifdef SHADOWS
    // Sides that turn away from the sun lie in their own shadow.
    shade = terrainLight(side, 0.0);
    light = mix(shade, light, clamp(dot(side, SunDirection.xyz) * 6.0 + 0.5, 0.0, 1.0));
    sunPlace = shadowPlace(world, side);
#endif
    fog = fogTo(world);
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec4 fog;
#ifdef SHADOWS
in vec3 shade;
in vec3 sunPlace;
#endif
out vec4 result;
void main()
{
    vec4 color = pictureAt(uv);
    if (color.a < _Cutoff)
        discard;
#ifdef SHADOWS
    color.rgb *= mix(shade, light, sunAt(sunPlace));
#else
    color.rgb *= light;
#endif
    result = vec4(mix(color.rgb, fog.rgb, fog.a), 1.0);
}
