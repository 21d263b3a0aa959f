// Values of the camera and the scene; the engine's CameraBlock has the same order.
#pragma keywords FOG_KEYWORD SHADOWS
layout(std140) uniform Camera
{
    mat4 ViewProjection;
    mat4 ClipToDirection;
    vec4 Eye;          // position, time in seconds
    vec4 SunDirection;
    vec4 SunColor;
    vec4 AmbientColor;
    vec4 SkyColor;
    vec4 HorizonColor;
    vec4 FogAndSize;   // begin, 1 / depth, width and height of the picture
    vec4 CameraRight;
    vec4 CameraUp;
    mat4 ToShadow;
    vec4 Shadow;       // how dark
};

#ifdef VERTEX
layout(location = 0) in vec4 Position; // in steps; w: layer of a texture array
layout(location = 1) in vec2 Uv;       // in steps
layout(location = 2) in vec4 Normal;
layout(location = 3) in vec4 Color;
layout(location = 4) in vec4 ObjectX;  // rows of the object's matrix
layout(location = 5) in vec4 ObjectY;
layout(location = 6) in vec4 ObjectZ;
layout(location = 7) in vec4 ObjectSteps;

vec3 worldPosition()
{
    vec4 local = vec4(Position.xyz, 1.0);
    return vec3(dot(ObjectX, local), dot(ObjectY, local), dot(ObjectZ, local));
}

vec3 worldNormal()
{
    return normalize(vec3(dot(ObjectX.xyz, Normal.xyz), dot(ObjectY.xyz, Normal.xyz), dot(ObjectZ.xyz, Normal.xyz)));
}

vec2 textureUv()
{
    // The coordinates of small pictures come in finer steps.
    return Uv * (ObjectSteps.x * (1.0 - 0.9375 * Normal.w));
}
#endif

#if defined(SHADOWS) && defined(VERTEX)
// The place in the shadow map, a little before the surface so that it throws no shadow on itself.
vec3 shadowPlace(vec3 world, vec3 normal)
{
    return (ToShadow * vec4(world + normal * 0.06, 1.0)).xyz * 0.5 + 0.5;
}
#endif

#if defined(SHADOWS) && defined(FRAGMENT)
uniform sampler2DShadow ShadowMap;

// 1 where the sun shines, 0 in deep shadow; the border of the map fades out.
float sunAt(vec3 place)
{
    vec2 border = abs(place.xy - 0.5) * 2.0;
    float inside = clamp((1.0 - max(border.x, border.y)) * 6.0, 0.0, 1.0);
    return 1.0 - (1.0 - texture(ShadowMap, place)) * inside * Shadow.x;
}
#endif

// The sky without sun and clouds. Fog takes the same colours, so that far things melt into it.
vec3 skyAt(vec3 direction)
{
    float height = clamp(direction.y, 0.0, 1.0);
    float rise = 1.0 - (1.0 - height) * (1.0 - height) * (1.0 - height);
    vec3 sky = mix(HorizonColor.rgb, SkyColor.rgb, rise);
    // The horizon glows on the side of a low sun.
    float side = max(dot(direction, SunDirection.xyz), 0.0);
    float low = clamp(1.0 - abs(SunDirection.y) * 2.5, 0.0, 1.0);
    return sky + SunColor.rgb * vec3(0.55, 0.26, 0.1) * (side * side * side * low * (1.0 - rise));
}

#ifdef FOG_KEYWORD
uniform float _Fog;
uniform float _WorldSize; // in blocks; 0 where the land has no end
#endif

// Colour and strength of the fog between the eye and a point of the world.
vec4 fogTo(vec3 world)
{
    vec3 away = world - Eye.xyz;
    float distance = length(away);
#ifdef FOG_KEYWORD
    // Columns of chunks end at a distance over the ground, whatever the height.
    float fog = clamp((max(length(away.xz), distance * 0.8) - _Fog * 0.6) / (_Fog * 0.4), 0.0, 1.0);
#else
    float fog = clamp((distance - FogAndSize.x) * FogAndSize.y, 0.0, 1.0);
#endif
    fog = fog * fog * (3.0 - 2.0 * fog);
#ifdef FOG_KEYWORD
    // Haze hides where the world breaks off, except from those who stand there. It grows evenly, so that large and small quads agree.
    if (_WorldSize > 0.0)
    {
        vec2 toEnd = min(world.xz + 0.5, _WorldSize - 0.5 - world.xz);
        fog = max(fog, clamp(1.0 - min(toEnd.x, toEnd.y) / 32.0, 0.0, 1.0) * clamp(distance / 32.0, 0.0, 1.0));
    }
#endif
    return vec4(skyAt(away / distance), fog);
}
