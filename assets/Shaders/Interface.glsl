// Flat pictures and letters.
#pragma state cull=off blend=alpha write=off

#pragma stage vertex
layout(location = 0) in vec2 Position;
layout(location = 1) in vec2 Uv;
layout(location = 2) in vec4 Color;
layout(location = 3) in uint Fill; // 0 smooth, 1 crisp, 2 plain
uniform mat4 ToClip;
out vec2 uv;
out vec4 tint;
out float plain;
out float sharp;
void main()
{
    gl_Position = ToClip * vec4(Position, 0.0, 1.0);
    uv = Uv;
    tint = Color;
    plain = Fill == 2u ? 1.0 : 0.0;
    sharp = Fill == 1u ? 1.0 : 0.0;
}

#pragma stage fragment
uniform sampler2D Picture;
in vec2 uv;
in vec4 tint;
in float plain;
in float sharp;
out vec4 result;
void main()
{
    // Enlarged pixels keep straight, equally wide edges, also where one of them covers two and a half of the screen's.
    vec2 size = vec2(textureSize(Picture, 0));
    vec2 place = uv * size;
    vec2 edge = floor(place + 0.5);
    vec2 crisp = (edge + clamp((place - edge) / max(fwidth(place), 1e-5), -0.5, 0.5)) / size;
    result = max(texture(Picture, mix(uv, crisp, sharp)), vec4(plain)) * tint;
}
