// Sky background: a gradient, the sun's disc and glow, and stars.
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
    vec3 viewDir = normalize(direction);
    float toSun = dot(viewDir, SunDirection.xyz);
    float glow = max(toSun, 0.0);
    glow *= glow;
    glow *= glow;
    glow *= glow;
    float disc = smoothstep(0.9988, 0.9992, toSun) * step(0.0, viewDir.y);
    vec3 color = skyGradient(viewDir) + SunColor.rgb * (glow * glow * 0.22) + SunColor.rgb * disc;
    // Stars come out as the sky darkens.
    vec3 grid = viewDir * 95.0;
    vec3 cell = floor(grid);
    float hash = fract(sin(dot(cell, vec3(12.99, 78.23, 37.72))) * 43758.55);
    float star = step(0.986, hash) * smoothstep(0.45, 0.15, length(grid - cell - 0.5)) * clamp(viewDir.y * 4.0, 0.0, 1.0);
    color += star * (1.0 - disc) * fract(hash * 1e4) * clamp(1.0 - dot(SkyColor.rgb, vec3(4.0)), 0.0, 1.0);
    fragColor = vec4(color, 1.0);
}
