// How much nearby things close off each point.
#include "Post.inc.glsl"
#pragma stage fragment
const int Count = 10;
void main()
{
    float middle = distanceOf(texture(Source, uv).r);
    // The surface goes on in a plane; only what rises above it takes light.
    vec2 slope = vec2(dFdx(middle), dFdy(middle));
    vec2 size = vec2(textureSize(Source, 0)) * 0.5;
    // Neighbouring points look in different directions; the mean of 4 x 4 of them is smooth.
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float angle = float(cell.x * 4 + cell.y) * 0.3927;
    float closed = 0.0;
    for (int i = 0; i < Count; i++)
    {
        float part = (float(i) + 0.5) / float(Count);
        float turn = angle + float(i) * 2.4;
        vec2 away = vec2(cos(turn), sin(turn)) * (part * 0.7 / middle) * Values.zw;
        float expected = middle + dot(slope, away * size);
        float rise = expected - distanceOf(texture(Source, uv + away).r);
        closed += smoothstep(0.02, 0.2, rise) * (1.0 - smoothstep(0.7, 1.4, rise));
    }
    // Far away the steps of the depth are too coarse.
    result = vec4(1.0 - closed / float(Count) * 0.9 * (1.0 - smoothstep(30.0, 60.0, middle)));
}
