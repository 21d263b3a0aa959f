// Solid blocks, plants, leaves and decor of a chunk.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_GRASS _TYPE_LEAF
#pragma property texture _MainTex
#pragma property array _Layers
#pragma property float _Cutoff 0.5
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
void main()
{
    vec3 world = worldPosition();
    vec3 side = visibleSide(world);
    uv = vec3(textureUv(), Position.w);
#ifdef _TYPE_GRASS
    // Stems stand still, tips lean with the wind, and gusts run over the land.
    float gust = sin(world.x * 0.35 + world.z * 0.21 + Eye.w * 1.3) * 0.5 + 0.6;
    vec2 lean = vec2(sin(Eye.w * 2.1 + world.x * 1.7 + world.z), cos(Eye.w * 1.7 + world.z * 1.9)) * (0.055 * gust);
    world.xz += lean * clamp(uv.y, 0.0, 1.0);
#endif
#ifdef _TYPE_LEAF
    // Neighbouring leaves share their corners, so the sway depends on the place alone.
    world += sin(world.yzx * 2.3 + Eye.w * vec3(1.1, 1.7, 1.3)) * 0.03;
#endif
    gl_Position = ViewProjection * vec4(world, 1.0);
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
#ifdef _TEXTURE_ARRAY
    vec4 color = texture(_Layers, uv);
#else
    vec4 color = texture(_MainTex, uv.xy);
#endif
    if (color.a < _Cutoff)
        discard;
#ifdef SHADOWS
    color.rgb *= mix(shade, light, sunAt(sunPlace));
#else
    color.rgb *= light;
#endif
    result = vec4(mix(color.rgb, fog.rgb, fog.a), 1.0);
}
