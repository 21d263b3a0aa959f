// One direction of a separable Gaussian blur. Params.xy is the texel step.
#include "Post.inc.glsl"
#pragma stage fragment
void main()
{
    vec2 step = Params.xy;
    fragColor = texture(Source, uv) * 0.227
        + (texture(Source, uv + step * 1.385) + texture(Source, uv - step * 1.385)) * 0.316
        + (texture(Source, uv + step * 3.231) + texture(Source, uv - step * 3.231)) * 0.0705;
}
