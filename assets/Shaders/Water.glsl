// Water. From above it is clear nearby, mirrors the sky at grazing angles and glints in the sun or moon.
// From below, the sky shows through a rippling window overhead.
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
out vec2 surface; // x: how much of the sky it sees, y: 1 on level faces
#ifdef SHADOWS
out vec3 shadowCoord;
#endif
void main()
{
    worldPos = worldPosition();
    gl_Position = liquidClipPosition(worldPos);
    uv = vec3(textureUv(), Position.w);
    light = terrainLight(vec3(0.0, 1.0, 0.0), 1.0);
    fog = computeFog(worldPos);
    surface = vec2(smoothstep(0.1, 0.55, Color.b), step(0.5, abs(visibleNormal(worldPos).y)));
#ifdef SHADOWS
    shadowCoord = toShadowCoord(worldPos, vec3(0.0, 1.0, 0.0));
#endif
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec3 worldPos;
in vec4 fog;
in vec2 surface;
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

// Slope of the ripples. The short ones fade with distance, where they would alias.
vec2 rippleSlope(vec2 position, float distance)
{
    vec4 swell = wave(position.x * vec4(0.071, -0.113, 0.19, 0.043) + position.y * vec4(0.127, 0.083, -0.047, -0.23) + Eye.w * vec4(0.11, 0.14, 0.17, 0.2));
    vec4 ripple = wave(position.x * vec4(0.53, -0.37, 0.91, -0.21) + position.y * vec4(0.29, 0.67, -0.43, -1.13) + swell.wzyx * 0.3 + Eye.w * vec4(0.3, 0.35, 0.45, 0.5));
    return (swell.xy + swell.zw) * 0.018 + (ripple.xy + ripple.zw) * (0.045 / (1.0 + distance * 0.045));
}

void main()
{
    vec3 albedo = sampleAlbedo(uv).rgb;
    vec3 viewVector = worldPos - Eye.xyz;
    float distance = length(viewVector);
    vec3 view = viewVector / distance;
    // Snapped to a grid, to match the pixels of the block textures.
    vec2 slope = rippleSlope(floor(worldPos.xz * 16.0) / 16.0, distance);
    float facing = clamp(abs(view.y) - dot(view.xz, slope), 0.0, 1.0);
#ifdef UNDERWATER
    float window = smoothstep(0.42, 0.62, facing + slope.x * 1.5) * surface.y;
    vec3 color = mix(HorizonColor.rgb * (1.25 + slope.y * 5.0), SkyColor.rgb * 0.6 + light * (0.5 + slope.y * 1.5), window);
    float opacity = mix(0.96, 0.86, window);
#else
    float sun = surface.x * surface.y;
    // Blending to a flat colour hides texture tiling in the distance.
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
    fragColor = vec4(mix(color, fog.rgb, fog.a), max(opacity, fog.a));
}
