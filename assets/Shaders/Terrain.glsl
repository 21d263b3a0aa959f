// What all parts of the terrain share: light that was worked out with the mesh, and the colours of the day.
// Vertex colour: blue is sunlight, alpha the light of torches and the like, both with soft corner shadows.
#include "Common.glsl"

#ifdef VERTEX
uniform float _SunLightIntensity;

vec3 terrainLight(vec3 world)
{
    // Quads are seen from both sides and have no front; the visible side is the one that faces the eye.
    vec3 normal = vec3(dot(ObjectX.xyz, Normal.xyz), dot(ObjectY.xyz, Normal.xyz), dot(ObjectZ.xyz, Normal.xyz));
    float toSun = dot(normal, SunDirection.xyz) * sign(dot(normal, Eye.xyz - world)) * inversesqrt(dot(normal, normal) + 1e-8);
    vec3 day = mix(AmbientColor.rgb, SunColor.rgb, toSun * 0.5 + 0.5) * (Color.b * _SunLightIntensity);
    // Near a flame the light is almost white, far from it deep orange.
    float glow = clamp(Color.a, 0.0, 1.0);
    vec3 fire = glow * mix(vec3(1.0, 0.55, 0.24), vec3(1.08, 0.9, 0.68), glow);
    return max(day + fire * (1.0 - 0.7 * clamp(day, 0.0, 1.0)), vec3(0.022, 0.026, 0.04));
}
#endif
