// Water. From above it is clear nearby, mirrors the sky at grazing angles and glints in the sun or moon.
// From below, the sky shows in a bright disc overhead.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_WATER UNDERWATER
#pragma property color _DeepColor 0.01 0.3 0.48 1
#pragma queue 3000
#pragma state cull=off blend=alpha write=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 light;
out vec3 worldPos;
out vec4 fog;
out vec3 surface; // x: how much of the sky it sees, y: 1 on level faces, z: opacity at the edge of the loaded chunks
#ifdef SHADOWS
out vec3 shadowCoord;
#endif
void main()
{
    worldPos = worldPosition();
    gl_Position = liquidClipPosition(worldPos);
#ifndef UNDERWATER
    // Where the chunk below isn't loaded, the water has a dark underside, which would show through the surface.
    if (outwardNormal().y < 0.0 && isBackFace(worldPos))
        gl_Position = vec4(0.0);
#endif
    uv = vec3(textureUv(), Position.w);
    light = terrainLight(vec3(0.0, 1.0, 0.0), 1.0);
    fog = computeFog(worldPos);
    surface = vec3(smoothstep(0.1, 0.55, Color.b), step(0.5, abs(visibleNormal(worldPos).y)), 1.0 - chunkDissolve());
#ifdef SHADOWS
    shadowCoord = toShadowCoord(worldPos, vec3(0.0, 1.0, 0.0));
#endif
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec3 worldPos;
in vec4 fog;
in vec3 surface;
#ifdef SHADOWS
in vec3 shadowCoord;
#endif
out vec4 fragColor;

// A smooth wave from -1 to 1 with period 1; much cheaper than sin on a software renderer.
vec4 wave(vec4 phase)
{
    vec4 triangle = abs(fract(phase) * 2.0 - 1.0);
    return triangle * triangle * (6.0 - 4.0 * triangle) - 1.0;
}

#ifdef UNDERWATER
// Heights of waves in four directions. Larger waves bend them, so that they form neither stripes nor a grid.
vec4 innerRipple(vec2 position)
{
    vec4 swell = wave(vec4(position, position.x + position.y, position.x - position.y) * vec4(0.083, 0.071, 0.047, 0.053) + Eye.w * vec4(0.05, 0.06, 0.045, 0.055));
    position += swell.yx * 1.7 + swell.zw * 1.3;
    return wave(vec4(position, position.x + position.y, position.x - position.y) * vec4(0.23, 0.21, 0.13, 0.17) + Eye.w * vec4(0.13, 0.15, 0.11, 0.12));
}
#else
// Slope of the ripples. The short ones fade with distance, where they would alias.
vec2 rippleSlope(vec2 position, float distance)
{
    vec4 swell = wave(position.x * vec4(0.071, -0.113, 0.19, 0.043) + position.y * vec4(0.127, 0.083, -0.047, -0.23) + Eye.w * vec4(0.11, 0.14, 0.17, 0.2));
    vec4 ripple = wave(position.x * vec4(0.53, -0.37, 0.91, -0.21) + position.y * vec4(0.29, 0.67, -0.43, -1.13) + swell.wzyx * 0.3 + Eye.w * vec4(0.3, 0.35, 0.45, 0.5));
    return (swell.xy + swell.zw) * 0.018 + (ripple.xy + ripple.zw) * (0.045 / (1.0 + distance * 0.045));
}
#endif

void main()
{
    vec3 albedo = sampleAlbedo(uv).rgb;
    vec3 viewVector = worldPos - Eye.xyz;
    float distance = length(viewVector);
    vec3 view = viewVector / distance;
    // Snapped to a grid, to match the pixels of the block textures.
    vec2 cell = floor(worldPos.xz * 16.0) / 16.0;
#ifdef UNDERWATER
    vec4 ripple = innerRipple(cell);
    // A soft net of light where the waves focus it.
    float net = max(1.0 - abs(ripple.x + ripple.y + ripple.z + ripple.w) * 0.6, 0.0) / (1.0 + distance * 0.05);
    vec3 refracted = normalize(vec3(view.xz + ripple.xy * 0.035, view.y).xzy);
    // The water shows the whole sky in a disc overhead. Around it, the surface mirrors the deep.
    float disc = smoothstep(0.6, 0.74, refracted.y) * surface.y;
    float rim = disc * (1.0 - smoothstep(0.7, 0.95, refracted.y));
    vec3 sky = SkyColor.rgb * 0.5 + light * (vec3(0.42, 0.5, 0.5) + 0.16 * rim + 0.1 * net);
    vec3 color = mix(mix(HorizonColor.rgb, SkyColor.rgb, 0.25 + 0.4 * net * surface.y), sky, disc);
    // Refraction lifts the sun towards the zenith.
    vec3 sun = normalize(vec3(SunDirection.xz * 0.75, sqrt(1.0 - 0.5625 * dot(SunDirection.xz, SunDirection.xz))).xzy);
    float sheen = max(dot(refracted, sun) * 8.0 - 7.0, 0.0);
    color += SunColor.rgb * surface.x * disc * sheen * (0.2 + 0.45 * sheen * sheen * sheen);
    float opacity = mix(0.97, 0.9, disc);
#else
    vec2 slope = rippleSlope(cell, distance);
    float facing = clamp(abs(view.y) - dot(view.xz, slope), 0.0, 1.0);
    float sun = surface.x * surface.y;
    // Blending to a flat colour hides texture tiling in the distance. FaceGroups relies on opaque water from 40 blocks on.
    float deep = min(distance * 0.025, 1.0);
    vec3 color = mix(albedo * vec3(0.4, 1.0, 0.98), _DeepColor.rgb, 0.4 + 0.6 * deep) * light * (1.0 + (slope.x + slope.y) * 1.1);
#ifdef SHADOWS
    float visibility = sunVisibility(shadowCoord);
    color *= 0.75 + 0.25 * visibility;
    sun *= visibility;
#endif
    vec3 reflected = normalize(vec3(view.x + slope.x * 0.9, max(2.0 * facing - abs(view.y), 0.02), view.z + slope.y * 0.9));
    float grazing = 1.0 - facing;
    float fresnel = (0.05 + grazing * grazing * (0.3 + 0.6 * grazing)) * surface.y;
    color = mix(color, skyGradient(reflected) * surface.x, fresnel);
    float toSun = dot(reflected, SunDirection.xyz);
    float sheen = max(toSun * 25.0 - 24.0, 0.0);
    float glint = (smoothstep(0.9955, 0.999, toSun) * 0.85 + sheen * sheen * 0.2) * sun * GlowColor.a;
    color += SunColor.rgb * glint;
    float opacity = min(mix(0.6, 0.98, max(deep, fresnel)) + glint, 1.0);
#endif
    fragColor = vec4(mix(color, fog.rgb, fog.a), max(opacity, fog.a) * surface.z);
}
