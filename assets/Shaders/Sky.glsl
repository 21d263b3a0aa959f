// Sky background: the gradient that the sun, moon and stars are drawn over.
#pragma queue 1000
#pragma state cull=off write=off
#include "Common.glsl"

#pragma stage vertex
out vec3 direction;
void main()
{
    vec2 corner = vec2(float(gl_VertexID & 1) * 4.0 - 1.0, float(gl_VertexID >> 1) * 4.0 - 1.0);
    gl_Position = vec4(corner, 1.0, 1.0);
    vec4 far = ClipToDirection * vec4(corner, 1.0, 1.0);
    direction = far.xyz / far.w;
}

#pragma stage fragment
in vec3 direction;
out vec4 fragColor;
void main()
{
    // Dithering hides banding in the dark gradients of dusk and night.
    float dither = fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698))) - 0.5;
    fragColor = vec4(skyGradient(normalize(direction)) + dither / 255.0, 1.0);
}
