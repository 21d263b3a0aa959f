// Alpha-blended tinted glass. _Opacity fades the whole block, for placement previews.
#pragma keywords _TEXTURE_ARRAY _TYPE_GENERALORDECOR
#pragma property float _Opacity 1
#pragma queue 3000
#pragma state cull=off blend=alpha write=off
#include "Terrain.glsl"

#pragma stage vertex
out vec3 uv;
out vec3 light;
out vec4 fog;
flat out float isHidden;
void main()
{
    vec3 worldPos = worldPosition();
    gl_Position = ViewProjection * vec4(worldPos, 1.0);
    // Back faces are discarded per fragment: at grazing angles a triangle's vertices can disagree, so they can't be collapsed here.
    isHidden = float(isBackFace(worldPos) || chunkDissolve() > 0.5);
    uv = vec3(textureUv(), Position.w);
    light = terrainLight(visibleNormal(worldPos), 1.0);
    fog = computeFog(worldPos);
}

#pragma stage fragment
in vec3 uv;
in vec3 light;
in vec4 fog;
flat in float isHidden;
out vec4 fragColor;
void main()
{
    vec4 color = sampleAlbedo(uv);
    if (isHidden > 0.0)
        discard;
    fragColor = vec4(mix(color.rgb * light, fog.rgb, fog.a), color.a * _Opacity);
}
