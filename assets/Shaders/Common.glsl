// Camera and scene uniforms. The layout must match the engine's CameraBlock.
#pragma keywords FOG_KEYWORD SHADOWS
layout(std140) uniform Camera
{
    mat4 ViewProjection;
    mat4 ClipToDirection;
    vec4 Eye;          // xyz: camera position, w: time in seconds
    vec4 SunDirection;
    vec4 SunColor;
    vec4 AmbientColor;
    vec4 SkyColor;
    vec4 HorizonColor;
    vec4 FogAndSize;   // fog start, 1 / fog range, viewport width and height
    vec4 CameraRight;
    vec4 CameraUp;
    mat4 ToShadow;
    vec4 Shadow;       // x: shadow strength, y: texel size in blocks, z: texel size in UV space
    vec4 GlowDirection;
    vec4 GlowColor;
    vec4 Depth;        // xy: the projection's terms that linearize depth, z: height of a pixel at distance 1
};

#ifdef VERTEX
layout(location = 0) in vec4 Position; // quantized; w: texture array layer, or bone index
layout(location = 1) in vec2 Uv;       // quantized
layout(location = 2) in vec4 Normal;
layout(location = 3) in vec4 Color;
layout(location = 4) in vec4 ObjectX;  // rows of the object's matrix
layout(location = 5) in vec4 ObjectY;
layout(location = 6) in vec4 ObjectZ;
layout(location = 7) in vec4 ObjectSteps; // x: UV quantization step, y: first bone matrix, or -1, z: 1 if shadows are received

// Shaders that draw figures define SKINNING before they include this file.
#ifdef SKINNING
uniform samplerBuffer BoneMatrices; // bone to world, three rows each

bool isSkinned()
{
    return ObjectSteps.y >= 0.0;
}
#endif

// Transforms a position (w = 1) or a direction (w = 0) to world space.
vec3 toWorld(vec4 local)
{
    vec4 result = vec4(dot(ObjectX, local), dot(ObjectY, local), dot(ObjectZ, local), local.w);
#ifdef SKINNING
    if (isSkinned())
    {
        int row = int(ObjectSteps.y + Position.w + 0.5) * 3;
        return vec3(dot(texelFetch(BoneMatrices, row), result), dot(texelFetch(BoneMatrices, row + 1), result), dot(texelFetch(BoneMatrices, row + 2), result));
    }
#endif
    return result.xyz;
}

vec3 worldPosition()
{
    return toWorld(vec4(Position.xyz, 1.0));
}

vec3 worldNormal()
{
    return normalize(toWorld(vec4(Normal.xyz, 0.0)));
}

vec2 textureUv()
{
    // Normal.w is 1 when this vertex's UV was quantized 16 times finer (SmallVertex.HasFineUv).
    return Uv * (ObjectSteps.x * (1.0 - 0.9375 * Normal.w));
}
#endif

#if defined(SHADOWS) && defined(VERTEX)
// Shadow map coordinates, offset along the normal to avoid shadow acne. Objects that receive no shadows get a point outside the map.
vec3 toShadowCoord(vec3 worldPos, vec3 normal)
{
    return ObjectSteps.z > 0.0 ? (ToShadow * vec4(worldPos + normal * (Shadow.y * 1.5), 1.0)).xyz * 0.5 + 0.5 : vec3(-1.0);
}
#endif

#if defined(SHADOWS) && defined(FRAGMENT)
uniform sampler2DShadow ShadowMap;

// 1 in sunlight, 0 in full shadow. Shadows fade out towards the edge of the map.
float sunVisibility(vec3 coord)
{
    vec2 border = abs(coord.xy - 0.5) * 2.0;
    float inside = clamp((1.0 - max(border.x, border.y)) * 6.0, 0.0, 1.0);
    vec3 a = vec3(0.7, 0.25, 0.0) * Shadow.z;
    vec3 b = vec3(-a.y, a.x, 0.0);
    float lit = texture(ShadowMap, coord + a) + texture(ShadowMap, coord - a) + texture(ShadowMap, coord + b) + texture(ShadowMap, coord - b);
    return 1.0 - (1.0 - lit * 0.25) * inside * Shadow.x;
}
#endif

// The warm color of torches and lamps at a block light level from 0 to 1.
vec3 lampLight(float level)
{
    // The light tables map level 0 to a small positive value; remove it, or unlit areas would glow.
    float glow = clamp(level * 1.04 - 0.04, 0.0, 1.0);
    // Boosts the mid range so that one torch lights a whole room.
    glow *= 2.6 - glow * (2.4 - 0.8 * glow);
    // Near a flame the light is almost white, far from it orange, but with enough blue to tell silver from gold.
    return glow * mix(vec3(1.22, 0.87, 0.58), vec3(1.26, 1.1, 0.9), glow);
}

// Compresses highlights, so that sunlit snow and sand keep their texture, and turns overexposed colours paler instead of garish.
vec3 expose(vec3 color)
{
    float peak = max(color.r, max(color.g, color.b));
    float paleness = 0.22 * max(peak - 0.55, 0.0) - 0.06;
    return mix(color, vec3(peak), paleness) * (1.2 - 0.25 * min(peak, 1.4));
}

// The sky without sun, moon and stars. Fog and reflections use it too, so distant geometry blends into the sky.
vec3 skyGradient(vec3 direction)
{
    // The haze is deeper below the horizon than above it, or distant ground would fade into a blue band under a bright one.
    float low = 1.0 - max(direction.y, -0.15 * direction.y);
    float haze = low * low * low;
    // It darkens further down, so that the view from high up is not one flat colour.
    vec3 deep = direction.y > 0.0 ? SkyColor.rgb : (SkyColor.rgb + HorizonColor.rgb) * 0.36;
    float toGlow = dot(direction, GlowDirection.xyz) * 0.5 + 0.5;
    float wide = toGlow * toGlow;
    float narrow = wide * wide * wide;
    narrow *= narrow * narrow;
    // The glow replaces the blue instead of adding to it, which would give white.
    vec3 glow = GlowColor.rgb * (haze * (0.75 * wide * wide + 0.25 * haze * wide) + 0.2 * narrow);
    return mix(deep, HorizonColor.rgb, haze) * (1.0 - min(glow.r, 1.0) * 0.8) + glow;
}

#ifdef FOG_KEYWORD
uniform float _WorldSize; // in blocks; 0 for an infinite world
#endif

float fogAmount(vec3 worldPos, float distance)
{
    // It sets in gently, covers half after 0.48 of the range, and has no visible end.
    float reached = clamp((distance - FogAndSize.x) * FogAndSize.y, 0.0, 1.0);
    reached *= reached;
    float fog = 1.0 - (1.0 - reached) / (1.0 + 2.4 * reached);
#ifdef FOG_KEYWORD
    // Hides the edge of the world unless the camera is close to it. It is linear so that quads of any size interpolate alike.
    if (_WorldSize > 0.0 && FogAndSize.y > 0.0)
    {
        vec2 toEdge = min(worldPos.xz + 0.5, _WorldSize - 0.5 - worldPos.xz);
        fog = max(fog, clamp(1.0 - min(toEdge.x, toEdge.y) / 32.0, 0.0, 1.0) * clamp(distance / 32.0, 0.0, 1.0));
    }
#endif
    return fog;
}

// Fog colour (rgb) and amount (a) between the camera and a world position.
vec4 computeFog(vec3 worldPos)
{
    vec3 viewVector = worldPos - Eye.xyz;
    float distance = length(viewVector);
    return vec4(skyGradient(viewVector / distance), fogAmount(worldPos, distance));
}

#ifdef VERTEX
uniform float _DrawDistance; // how far the loaded chunks reach along the ground, in blocks; 0 without distant land
uniform float _EdgeSharpness; // how much of the transition happens within a block; it grows while the player rests

// At the edge of the loaded chunks, each column of them gives way to the distant land as a whole while the player takes a step or two, or
// soon after the last one, so that no tree or house stays half dissolved. Takes any position in the column; returns 0 to 1.
float chunkTransition(vec2 position)
{
    vec2 center = floor(position * 0.0625 + 0.03125) * 16.0 + 7.5;
    return _DrawDistance > 0.0 && FogAndSize.y > 0.0 ? clamp((distance(center, Eye.xz) - _DrawDistance + 5.0) * _EdgeSharpness + 0.5, 0.0, 1.0) : 0.0;
}

// Land deep in the fog dissolves too, because it would hide the clouds and stars behind it.
float fogDissolve(float fog)
{
    return fog * 10.0 - 9.0;
}

// The position of the chunk that is being drawn.
vec2 chunkPosition()
{
    return vec2(ObjectX.w, ObjectZ.w);
}
#endif

#ifdef FRAGMENT
// Surfaces dissolve pixel by pixel.
bool isDissolved(float amount)
{
    return amount > fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698)));
}
#endif
