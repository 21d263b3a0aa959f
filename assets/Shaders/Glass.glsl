// Tinted panes, blended with what lies behind them. _Opacity fades the whole block, for previews of what isn't built yet.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR
#pragma property texture _MainTex
#pragma property array _Layers
#pragma property float _Opacity 1
#pragma queue 3000
#pragma state cull=off blend=alpha write=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 light;
out vec4 fog;
void main()
{
    vec3 world = worldPosition();
    // One pane for each block, not its back as well.
    gl_Position = isBack(world) ? vec4(0.0) : ViewProjection * vec4(world, 1.0);
    uv = vec3(textureUv(), Position.w);
    light = terrainLight(visibleSide(world), 1.0);
    fog = fogTo(world);
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec4 fog;
out vec4 result;
void main()
{
#ifdef _TEXTURE_ARRAY
    vec4 color = texture(_Layers, uv);
#else
    vec4 color = texture(_MainTex, uv.xy);
#endif
    result = vec4(mix(color.rgb * light, fog.rgb, fog.a), color.a * _Opacity);
}
