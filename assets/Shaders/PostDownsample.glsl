// Downsamples the scene and writes bloom intensity to alpha.
#include "Post.inc.glsl"
#pragma stage fragment
void main()
{
    vec2 step = 1.0 / vec2(textureSize(Source, 0));
    vec3 color = (texture(Source, uv + step * vec2(-1.0, -1.0)).rgb + texture(Source, uv + step * vec2(1.0, -1.0)).rgb
        + texture(Source, uv + step * vec2(-1.0, 1.0)).rgb + texture(Source, uv + step).rgb) * 0.25;
    // Flames and the sun are strong in red and green; a bright blue sky must not glow.
    fragColor = vec4(color, smoothstep(1.02, 1.45, dot(color.rg, vec2(0.6, 0.4))));
}
