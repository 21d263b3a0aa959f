// Spreads every point along one direction.
#include "Post.inc.glsl"
#pragma stage fragment
void main()
{
    vec2 step = Values.xy;
    result = texture(Source, uv) * 0.227
        + (texture(Source, uv + step * 1.385) + texture(Source, uv - step * 1.385)) * 0.316
        + (texture(Source, uv + step * 3.231) + texture(Source, uv - step * 3.231)) * 0.0705;
}
