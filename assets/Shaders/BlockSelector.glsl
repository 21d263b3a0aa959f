// The aimed block. _Lines 1 draws the borders of each face's texture coordinates; _Fill is the opacity of a white tint.
#pragma property float _Lines 1
#pragma property float _Fill 0
#pragma queue 3001
#pragma state cull=off blend=alpha write=off
#include "Common.glsl"

#pragma stage vertex
out vec2 uv;
void main()
{
    vec3 worldPos = worldPosition();
    uv = textureUv();
    // Moving towards the camera avoids z-fighting without changing the outline on screen.
    gl_Position = ViewProjection * vec4(mix(worldPos, Eye.xyz, 0.004), 1.0);
}

#pragma stage fragment
in vec2 uv;
out vec4 fragColor;
void main()
{
    vec2 pixels = min(uv, 1.0 - uv) / max(fwidth(uv), 1e-6);
    float toEdge = min(pixels.x, pixels.y);
    // A dark line with a light one inside it, so that it shows on snow and in caves.
    float dark = _Lines * (1.0 - smoothstep(1.2, 2.2, toEdge));
    float light = _Lines * (1.0 - smoothstep(2.6, 3.6, toEdge));
    fragColor = vec4(vec3(1.0 - 0.94 * dark), max(max(0.8 * dark, 0.3 * light), _Fill));
}
