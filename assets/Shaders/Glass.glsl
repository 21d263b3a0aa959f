// Tinted panes, blended with what lies behind them. _Opacity fades the whole block, for previews of what isn't built yet.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR
#pragma property float _Opacity 1
#pragma queue 3000
#pragma state cull=off blend=alpha write=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 light;
out vec4 fog;
flat out float back;
void main()
{
    vec3 world = worldPosition();
    gl_Position = ViewProjection * vec4(world, 1.0);
    // One pane for each block, not its back as well. Seen from the edge the corners disagree, so none of them may be taken away here.
    back = float(isBack(world));
    uv = vec3(textureUv(), Position.w);
    light = terrainLight(visibleSide(world), 1.0);
    fog = fogTo(world);
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec4 fog;
flat in float back;
out vec4 result;
void main()
{
    vec4 color = pictureAt(uv);
    if (back > 0.0)
        discard;
    result = vec4(mix(color.rgb * light, fog.rgb, fog.a), color.a * _Opacity);
}
