// Flat pictures and letters. A batch brings up to 16 textures; each corner says which one it reads.
#pragma state cull=off blend=alpha write=off

#pragma stage vertex
layout(location = 0) in vec2 Position;
layout(location = 1) in vec2 Uv;
layout(location = 2) in vec4 Color;
layout(location = 3) in uint Slot;
uniform mat4 ToClip;
out vec2 uv;
out vec4 tint;
flat out uint slot;
void main()
{
    gl_Position = ToClip * vec4(Position, 0.0, 1.0);
    uv = Uv;
    tint = Color;
    slot = Slot;
}

#pragma stage fragment
uniform sampler2D Textures[16];
in vec2 uv;
in vec4 tint;
flat in uint slot;
out vec4 result;

// Enlarged pixels keep straight, equally wide edges, also where one of them covers two and a half of the screen's.
vec4 take(sampler2D picture)
{
    if ((slot & 32u) == 0u)
        return texture(picture, uv);
    vec2 size = vec2(textureSize(picture, 0));
    vec2 place = uv * size;
    vec2 edge = floor(place + 0.5);
    return texture(picture, (edge + clamp((place - edge) / fwidth(place), -0.5, 0.5)) / size);
}

vec4 read()
{
    // Version 3.3 takes no computed index here.
    switch (slot & 31u)
    {
        case 0u: return take(Textures[0]);
        case 1u: return take(Textures[1]);
        case 2u: return take(Textures[2]);
        case 3u: return take(Textures[3]);
        case 4u: return take(Textures[4]);
        case 5u: return take(Textures[5]);
        case 6u: return take(Textures[6]);
        case 7u: return take(Textures[7]);
        case 8u: return take(Textures[8]);
        case 9u: return take(Textures[9]);
        case 10u: return take(Textures[10]);
        case 11u: return take(Textures[11]);
        case 12u: return take(Textures[12]);
        case 13u: return take(Textures[13]);
        case 14u: return take(Textures[14]);
        case 15u: return take(Textures[15]);
        default: return vec4(1.0);
    }
}
void main()
{
    result = read() * tint;
}
