// UI sprites and text.
#pragma state cull=off blend=alpha write=off

#pragma stage vertex
layout(location = 0) in vec2 Position;
layout(location = 1) in vec2 Uv;
layout(location = 2) in vec4 Color;
layout(location = 3) in uint Fill; // 0 bilinear, 1 sharp pixels, 2 solid colour
uniform mat4 ToClip;
out vec2 uv;
out vec4 tint;
out float isSolid;
out float isSharp;
void main()
{
    gl_Position = ToClip * vec4(Position, 0.0, 1.0);
    uv = Uv;
    tint = Color;
    isSolid = Fill == 2u ? 1.0 : 0.0;
    isSharp = Fill == 1u ? 1.0 : 0.0;
}

#pragma stage fragment
uniform sampler2D MainTexture;
in vec2 uv;
in vec4 tint;
in float isSolid;
in float isSharp;
out vec4 fragColor;
void main()
{
    // Sharp bilinear filtering: magnified texels keep crisp edges and even widths at non-integer scales.
    vec2 size = vec2(textureSize(MainTexture, 0));
    vec2 texel = uv * size;
    vec2 edge = floor(texel + 0.5);
    vec2 sharpUv = (edge + clamp((texel - edge) / max(fwidth(texel), 1e-5), -0.5, 0.5)) / size;
    fragColor = max(texture(MainTexture, mix(uv, sharpUv, isSharp)), vec4(isSolid)) * tint;
}
