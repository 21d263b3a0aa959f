// Shared by particles that are animated from the time alone. ShaderParticleMesh describes their vertices.
#include "Common.glsl"

#pragma stage vertex
uniform float _SunLightIntensity;

out vec2 uv;
out vec4 tint;
out vec4 fog;

// Three random numbers from 0 to 1 for a key of whole numbers.
vec3 randomFor(vec3 key)
{
    uvec3 bits = uvec3(ivec3(key));
    uint state = bits.x * 0x9E3779B1u + bits.y * 0x85EBCA77u + bits.z * 0xC2B2AE3Du;
    state = (state ^ state >> 15) * 0x2C1B3C6Du;
    state = (state ^ state >> 13) * 0x297A2D39u;
    state ^= state >> 16;
    return vec3(uvec3(state, state >> 10, state >> 20) & 1023u) / 1024.0;
}

vec3 objectOrigin()
{
    return vec3(ObjectX.w, ObjectY.w, ObjectZ.w);
}

// Outputs this vertex's corner of a quad. An invisible quad collapses, so that it costs no fill rate.
void emitCorner(vec3 center, vec3 right, vec3 up, vec4 color)
{
    uv = textureUv();
    vec2 corner = color.a > 0.01 ? uv - 0.5 : vec2(0.0);
    gl_Position = ViewProjection * vec4(center + right * corner.x + up * corner.y, 1.0);
    tint = color;
    fog = computeFog(center);
}

#include "ParticleFragment.inc.glsl"
