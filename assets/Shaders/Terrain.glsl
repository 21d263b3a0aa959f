// Shared by the terrain shaders: combines light baked into the mesh with the time-of-day colours.
//
// Chunk vertex data:
//   colour blue   sunlight, 0 to 1, multiplied by ambient occlusion and the face's shading factor
//   colour alpha  block light (torches and the like), multiplied by the same
//   colour red, green   mesher data; these shaders don't read it, except for red with DISTANT_GROUND
//   uv x, y       in blocks, so that textures repeat along merged quads
//   uv z          layer of the texture array; ignored without _TEXTURE_ARRAY
// A quad's two triangles have opposite winding, so materials disable culling. Normals point out of the block
// and tilt outwards by 0.01 at the corners of merged faces (see closeCracks).
//
// Material keywords:
//   _TEXTURE_ARRAY         read _Layers (a TextureArray) instead of _MainTex
//   _TYPE_GENERALORDECOR   solid blocks and decor: nothing moves (the same as no type)
//   _TYPE_GRASS            plants that lean with the wind; with _TEXTURE_ARRAY or not
//   _TYPE_LEAF             leaves that rustle
//   _TYPE_WATER            liquids, for Water.glsl and Lava.glsl
// Globals: _SunLightIntensity (0 to 1), and the keyword UNDERWATER while the camera is in water.
#pragma property texture _MainTex
#pragma property array _Layers
#pragma property float _ShadowPower 0.03
// 1 for the models of distant buildings, which stay where loaded chunks dissolve.
#pragma property float _IsDistant 0
#include "Common.glsl"

#ifdef FRAGMENT
// A random number from 0 to 1 for each block. The offset keeps faces away from the border between two blocks.
float blockNoise(vec3 position)
{
    vec3 cell = fract(floor(position + 0.37) * 0.1031);
    cell += dot(cell, cell.yzx + 33.33);
    return fract((cell.x + cell.y) * cell.z);
}

// Distant ground has no texture, but each block has its own shade.
float distantShade(vec3 position)
{
    return 0.84 + 0.28 * blockNoise(position);
}

vec4 sampleAlbedo(vec3 uv)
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

vec3 objectToWorldDirection(vec3 direction)
{
    return vec3(dot(ObjectX.xyz, direction), dot(ObjectY.xyz, direction), dot(ObjectZ.xyz, direction));
}

float chunkDissolve()
{
    return chunkTransition(chunkPosition()) * (1.0 - _IsDistant);
}

vec3 outwardNormal()
{
#ifdef ONE_SIDED
    return objectToWorldDirection(round(Normal.xyz));
#else
    return objectToWorldDirection(Normal.xyz);
#endif
}

// T-junctions between merged faces would leave one-pixel cracks that show the sky,
// so corners are pushed outwards by less than a tenth of a pixel.
vec3 closeCracks(vec3 worldPos)
{
    float depth = abs(dot(vec4(ViewProjection[0].w, ViewProjection[1].w, ViewProjection[2].w, ViewProjection[3].w), vec4(worldPos, 1.0)));
    return worldPos + objectToWorldDirection(Normal.xyz - round(Normal.xyz)) * (depth * 0.0155 * inversesqrt(dot(ObjectX.xyz, ObjectX.xyz)));
}

// The side of a liquid shares its plane with the face of an adjacent half block or ice. Moving it away along
// the view ray keeps it on the same pixels and lets that face win the depth test, so the two don't z-fight.
vec4 liquidClipPosition(vec3 worldPos)
{
    vec3 ray = worldPos - Eye.xyz;
    // At most a tenth of a block: in the shadow pass the eye is very far away.
    return ViewProjection * vec4(worldPos + ray * (0.1 / max(length(ray), 100.0)), 1.0);
}

bool isBackFace(vec3 worldPos)
{
    return dot(outwardNormal(), Eye.xyz - worldPos) < 0.0;
}

// Double-sided faces are lit on the side that faces the camera.
vec3 visibleNormal(vec3 worldPos)
{
    vec3 normal = outwardNormal();
    return normal * (sign(dot(normal, Eye.xyz - worldPos)) * inversesqrt(dot(normal, normal) + 1e-16));
}

// The light of the sky on an open surface. sun: 1 in direct sunlight, 0 in shadow.
vec3 daylight(vec3 normal, float sun)
{
    float toSun = dot(normal, SunDirection.xyz);
    // Moonlight keeps the terrain visible at night.
    vec3 sky = mix(vec3(0.33, 0.37, 0.43), vec3(1.0), _SunLightIntensity);
    // Level ground keeps some direct light under a low sun.
    float direct = clamp(toSun * 0.85 + 0.2 + 0.2 * normal.y, 0.0, 1.0) * sun;
    return mix(AmbientColor.rgb * mix(0.86, 1.0, sun), SunColor.rgb, direct) * sky;
}

// Combines daylight with the light baked into the vertex.
vec3 terrainLight(vec3 normal, float sun)
{
    // Lifts the mid range: light bounces into the shade under trees, but not into caves.
    float exposure = Color.b * (1.0 + 2.4 * Color.b * (1.0 - Color.b) * (1.0 - Color.b) + 0.5 * (1.0 - Color.b));
    vec3 day = daylight(normal, sun) * exposure;
    vec3 blockLight = lampLight(Color.a);
    // _ShadowPower is the minimum brightness, tinted blue.
    return max(day + blockLight * (1.0 - 0.95 * clamp(day, 0.0, 1.0)), _ShadowPower * vec3(0.8, 0.9, 1.3));
}
#endif
