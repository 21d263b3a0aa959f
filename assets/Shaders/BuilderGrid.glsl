// The grid and the markers of the structure editors: a tint with lines between _Columns x _Rows cells.
#pragma property color _Color 1 1 1 0
#pragma property color _LineColor 1 1 1 1
#pragma property float _Columns 1
#pragma property float _Rows 1
#pragma queue 3001
#pragma state cull=off blend=alpha write=off
#include "Common.glsl"

#pragma stage vertex
out vec2 cells;
void main()
{
    cells = textureUv() * vec2(_Columns, _Rows);
    gl_Position = ViewProjection * vec4(worldPosition(), 1.0);
}

#pragma stage fragment
in vec2 cells;
out vec4 fragColor;
void main()
{
    vec2 pixels = abs(cells - round(cells)) / max(fwidth(cells), 1e-6);
    // A single cell only has the inner half of each line, so it gets wider ones.
    float width = _Columns * _Rows == 1.0 ? 2.0 : 0.3;
    fragColor = mix(_Color, _LineColor, 1.0 - smoothstep(width, width + 0.8, min(pixels.x, pixels.y)));
}
