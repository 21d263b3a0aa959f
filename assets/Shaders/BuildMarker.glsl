// A pulsing box with bright edges that shows through walls: the next block of a building, or the volume of the in-world builder.
#pragma property color _Color 1 1 1 0.3
#pragma queue 3004
#pragma state blend=alpha depth=off write=off
#include "Common.glsl"

#pragma stage vertex
out vec2 uv;
void main()
{
    uv = textureUv();
    gl_Position = ViewProjection * vec4(worldPosition(), 1.0);
}

#pragma stage fragment
in vec2 uv;
out vec4 fragColor;
void main()
{
    vec2 pixels = min(uv, 1.0 - uv) / max(fwidth(uv), 1e-6);
    float edge = 1.0 - smoothstep(2.0, 3.0, min(pixels.x, pixels.y));
    fragColor = vec4(mix(_Color.rgb, vec3(1.0), 0.35 * edge), max(edge, _Color.a * (1.0 + 0.35 * sin(Eye.w * 5.0))));
}
