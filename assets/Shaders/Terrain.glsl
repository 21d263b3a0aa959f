// What all parts of the terrain share: light that was worked out with the mesh, and the colours of the day.
//
// The vertices of a chunk mean:
//   colour blue   sunlight that reaches the corner, 0 to 1, with its soft corner shadow and the factor of its side
//   colour alpha  light of torches and the like, likewise
//   colour red, green   codes of the mesher; these shaders don't read them
//   uv x, y       whole blocks, so that textures repeat along merged quads
//   uv z          layer of the texture array; ignored without _TEXTURE_ARRAY
// Quads have one triangle wound either way, so materials show both sides; normals point out of the blocks
// and lean outwards by a hundredth at the corners of joined faces.
//
// Keywords of materials:
//   _TEXTURE_ARRAY         read _Layers (a TextureArray) instead of _MainTex
//   _TYPE_GENERALORDECOR   solid blocks and decor: nothing moves (the same as no type)
//   _TYPE_GRASS            plants that lean with the wind; with _TEXTURE_ARRAY or not
//   _TYPE_LEAF             leaves that rustle
//   _TYPE_WATER            liquids, for Water.glsl and Lava.glsl
// Global values: _SunLightIntensity 0 to 1, and with FOG_KEYWORD _Fog, the distance where fog hides everything.
#pragma property texture _MainTex
#pragma property array _Layers
#pragma property float _ShadowPower 0.03
#include "Common.glsl"

#ifdef FRAGMENT
vec4 pictureAt(vec3 uv)
{
#ifdef _TEXTURE_ARRAY
    return texture(_Layers, uv);
#else
    return texture(_MainTex, uv.xy);
#endif
}
#endif

#ifdef VERTEX
uniform float _SunLightIntensity;

vec3 turned(vec3 direction)
{
    return vec3(dot(ObjectX.xyz, direction), dot(ObjectY.xyz, direction), dot(ObjectZ.xyz, direction));
}

vec3 outwardSide()
{
#ifdef ONE_SIDED
    return turned(round(Normal.xyz));
#else
    return turned(Normal.xyz);
#endif
}

// Where a long edge meets the corners of smaller faces, rounding would leave single pixels open and the sky would shine through.
// So corners move outwards by less than a tenth of a pixel.
vec3 withoutGaps(vec3 world)
{
    float depth = abs(dot(vec4(ViewProjection[0].w, ViewProjection[1].w, ViewProjection[2].w, ViewProjection[3].w), vec4(world, 1.0)));
    return world + turned(Normal.xyz - round(Normal.xyz)) * (depth * 0.0155 * inversesqrt(dot(ObjectX.xyz, ObjectX.xyz)));
}

bool isBack(vec3 world)
{
    return dot(outwardSide(), Eye.xyz - world) < 0.0;
}

// What is seen from both sides is lit on the side that faces the eye.
vec3 visibleSide(vec3 world)
{
    vec3 normal = outwardSide();
    return normal * (sign(dot(normal, Eye.xyz - world)) * inversesqrt(dot(normal, normal) + 1e-16));
}

// sun: 1 in full light, less where something stands before the sun.
vec3 terrainLight(vec3 normal, float sun)
{
    float toSun = dot(normal, SunDirection.xyz);
    // The moon shows the way even in the darkest hour.
    vec3 sky = mix(vec3(0.17, 0.2, 0.27), vec3(1.0), _SunLightIntensity);
    vec3 day = mix(AmbientColor.rgb * mix(0.62, 1.0, sun), SunColor.rgb, (toSun * 0.5 + 0.5) * sun) * (Color.b * sky);
    // Near a flame the light is almost white, far from it deep orange.
    // The little that tables keep of no light at all would glow in every corner.
    float glow = clamp(Color.a * 1.04 - 0.04, 0.0, 1.0);
    // A torch lights a room, not only its own corner.
    glow *= 2.6 - glow * (2.4 - 0.8 * glow);
    vec3 fire = glow * mix(vec3(1.3, 0.82, 0.42), vec3(1.28, 1.08, 0.82), glow);
    // _ShadowPower: what is left in complete darkness, a little blue.
    return max(day + fire * (1.0 - 0.95 * clamp(day, 0.0, 1.0)), _ShadowPower * vec3(0.8, 0.9, 1.3));
}
#endif
