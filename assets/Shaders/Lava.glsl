// Lava glows by itself, day and night, and its crust breathes.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR _TYPE_WATER
#pragma state cull=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out float heat;
out vec4 fog;
void main()
{
    vec3 world = worldPosition();
    gl_Position = ViewProjection * vec4(world, 1.0);
    uv = vec3(textureUv(), Position.w);
    heat = 1.08 + 0.14 * sin(Eye.w * 0.9 + world.x * 0.6) * sin(Eye.w * 0.7 + world.z * 0.5);
    fog = fogTo(world);
}

#pragma stage fragment
in vec3 uv;
in float heat;
in vec4 fog;
out vec4 result;
void main()
{
    vec4 color = pictureAt(uv);
    result = vec4(mix(color.rgb * heat, fog.rgb, fog.a * 0.9), 1.0);
}
