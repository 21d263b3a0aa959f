// Water: clear where one looks straight down into it, deep in colour and mirroring the sky at a flat angle.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_WATER
#pragma property color _DeepColor 0.05 0.2 0.36 1
#pragma queue 3000
#pragma state cull=off blend=alpha write=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 light;
out vec4 fog;
out vec3 away;
void main()
{
    vec3 world = worldPosition();
    gl_Position = ViewProjection * vec4(world, 1.0);
    uv = vec3(textureUv(), Position.w);
    light = terrainLight(visibleSide(world), 1.0);
    fog = fogTo(world);
    away = world - Eye.xyz;
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec4 fog;
in vec3 away;
out vec4 result;
void main()
{
    vec4 color = pictureAt(uv);
    float distance = length(away);
    float flatness = 1.0 - abs(away.y) / distance;
    float mirror = flatness * flatness * flatness;
    float deep = clamp(distance * 0.02, 0.0, 1.0);
    // Far away nobody shall count the repeating pictures.
    vec3 body = mix(color.rgb * vec3(0.72, 0.94, 1.0), _DeepColor.rgb, 0.25 + 0.6 * deep) * light;
    vec3 shine = mix(body, mix(HorizonColor.rgb, SkyColor.rgb, 0.5) * max(light.b, 0.1), mirror * 0.55);
    float opacity = mix(0.46, 0.94, max(deep, mirror));
    result = vec4(mix(shine, fog.rgb, fog.a), max(opacity, fog.a));
}
