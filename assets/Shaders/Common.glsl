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
    vec4 Shadow;       // x: shadow strength
};

#ifdef VERTEX
layout(location = 0) in vec4 Position; // quantized; w: texture array layer, or bone index
layout(location = 1) in vec2 Uv;       // quantized
layout(location = 2) in vec4 Normal;
layout(location = 3) in vec4 Color;
layout(location = 4) in vec4 ObjectX;  // rows of the object's matrix
layout(location = 5) in vec4 ObjectY;
layout(location = 6) in vec4 ObjectZ;
layout(location = 7) in vec4 ObjectSteps; // x: UV quantization step, y: first bone matrix, or -1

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
// Shadow map coordinates, offset along the normal to avoid shadow acne.
vec3 toShadowCoord(vec3 worldPos, vec3 normal)
{
    return (ToShadow * vec4(worldPos + normal * 0.06, 1.0)).xyz * 0.5 + 0.5;
}
#endif

#if defined(SHADOWS) && defined(FRAGMENT)
uniform sampler2DShadow ShadowMap;

// 1 in sunlight, 0 in full shadow. Shadows fade out towards the edge of the map.
float sunVisibility(vec3 coord)
{
    vec2 border = abs(coord.xy - 0.5) * 2.0;
    float inside = clamp((1.0 - max(border.x, border.y)) * 6.0, 0.0, 1.0);
    return 1.0 - (1.0 - texture(ShadowMap, coord)) * inside * Shadow.x;
}
#endif

// Sky gradient without sun and clouds. Fog uses the same colours, so distant geometry blends into the sky.
vec3 skyGradient(vec3 direction)
{
    float height = clamp(direction.y, 0.0, 1.0);
    float skyBlend = 1.0 - (1.0 - height) * (1.0 - height) * (1.0 - height);
    vec3 sky = mix(HorizonColor.rgb, SkyColor.rgb, skyBlend);
    // The horizon glows on the side of a low sun.
    float sunAlignment = max(dot(direction, SunDirection.xyz), 0.0);
    float lowSun = clamp(1.0 - abs(SunDirection.y) * 2.5, 0.0, 1.0);
    return sky + SunColor.rgb * vec3(0.55, 0.26, 0.1) * (sunAlignment * sunAlignment * sunAlignment * lowSun * (1.0 - skyBlend));
}

#ifdef FOG_KEYWORD
uniform float _Fog;
uniform float _WorldSize; // in blocks; 0 for an infinite world
#endif

// Fog colour (rgb) and amount (a) between the camera and a world position.
vec4 computeFog(vec3 worldPos)
{
    vec3 viewVector = worldPos - Eye.xyz;
    float distance = length(viewVector);
#ifdef FOG_KEYWORD
    // Chunk columns load by horizontal distance, so the fog mostly ignores height.
    float fog = clamp((max(length(viewVector.xz), distance * 0.8) - _Fog * 0.6) / (_Fog * 0.4), 0.0, 1.0);
#else
    float fog = clamp((distance - FogAndSize.x) * FogAndSize.y, 0.0, 1.0);
#endif
    fog = fog * fog * (3.0 - 2.0 * fog);
#ifdef FOG_KEYWORD
    // Haze hides the edge of the world unless the camera is close to it. It is linear so that quads of any size interpolate alike.
    if (_WorldSize > 0.0)
    {
        vec2 toEdge = min(worldPos.xz + 0.5, _WorldSize - 0.5 - worldPos.xz);
        fog = max(fog, clamp(1.0 - min(toEdge.x, toEdge.y) / 32.0, 0.0, 1.0) * clamp(distance / 32.0, 0.0, 1.0));
    }
#endif
    return vec4(skyGradient(viewVector / distance), fog);
}
