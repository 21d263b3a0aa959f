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
vec4 read()
{
    // Version 3.3 takes no computed index here.
    switch (slot)
    {
        case 0u: return texture(Textures[0], uv);
        case 1u: return texture(Textures[1], uv);
        case 2u: return texture(Textures[2], uv);
        case 3u: return texture(Textures[3], uv);
        case 4u: return texture(Textures[4], uv);
        case 5u: return texture(Textures[5], uv);
        case 6u: return texture(Textures[6], uv);
        case 7u: return texture(Textures[7], uv);
        case 8u: return texture(Textures[8], uv);
        case 9u: return texture(Textures[9], uv);
        case 10u: return texture(Textures[10], uv);
        case 11u: return texture(Textures[11], uv);
        case 12u: return texture(Textures[12], uv);
        case 13u: return texture(Textures[13], uv);
        case 14u: return texture(Textures[14], uv);
        case 15u: return texture(Textures[15], uv);
        default: return vec4(1.0);
    }
}
void main()
{
    result = read() * tint;
}
