// Water: clear when seen from above, darker with distance, and reflecting the sky at grazing angles.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_WATER
#pragma property color _DeepColor 0.05 0.2 0.36 1
#pragma queue 3000
#pragma state cull=off blend=alpha write=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 light;
out vec4 fog;
out vec3 viewVector;
void main()
{
    vec3 worldPos = worldPosition();
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    uv = vec3(textureUv(), Position.w);
    light = terrainLight(visibleNormal(worldPos), 1.0);
    fog = computeFog(worldPos);
    viewVector = worldPos - Eye.xyz;
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec4 fog;
in vec3 viewVector;
out vec4 fragColor;
void main()
{
    vec4 color = sampleAlbedo(uv);
    float distance = length(viewVector);
    float grazing = 1.0 - abs(viewVector.y) / distance;
    float fresnel = grazing * grazing * grazing;
    float deep = clamp(distance * 0.02, 0.0, 1.0);
    // Blending to a flat colour hides texture tiling in the distance.
    vec3 waterColor = mix(color.rgb * vec3(0.72, 0.94, 1.0), _DeepColor.rgb, 0.25 + 0.6 * deep) * light;
    vec3 reflected = mix(waterColor, mix(HorizonColor.rgb, SkyColor.rgb, 0.5) * max(light.b, 0.1), fresnel * 0.55);
    float opacity = mix(0.58, 0.94, max(deep, fresnel));
    fragColor = vec4(mix(reflected, fog.rgb, fog.a), max(opacity, fog.a));
}
