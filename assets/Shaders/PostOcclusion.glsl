// Screen-space ambient occlusion.
#include "Post.inc.glsl"
#pragma stage fragment
const int SampleCount = 10;
void main()
{
    float centerDepth = linearDepth(texture(Source, uv).r);
    // The surface is extrapolated as a plane; only samples in front of that plane occlude.
    vec2 slope = vec2(dFdx(centerDepth), dFdy(centerDepth));
    vec2 size = vec2(textureSize(Source, 0)) * 0.5;
    // The sample pattern is rotated per pixel in a 4 x 4 tile, which the composite pass averages.
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float angle = float(cell.x * 4 + cell.y) * 0.3927;
    float occlusion = 0.0;
    for (int i = 0; i < SampleCount; i++)
    {
        float radius = (float(i) + 0.5) / float(SampleCount);
        float sampleAngle = angle + float(i) * 2.4;
        vec2 sampleOffset = vec2(cos(sampleAngle), sin(sampleAngle)) * (radius * 0.7 / centerDepth) * Params.zw;
        float expected = centerDepth + dot(slope, sampleOffset * size);
        float depthDelta = expected - linearDepth(texture(Source, uv + sampleOffset).r);
        occlusion += smoothstep(0.02, 0.2, depthDelta) * (1.0 - smoothstep(0.7, 1.4, depthDelta));
    }
    // Fades out with distance, where it would darken whole terraced slopes and the fog.
    fragColor = vec4(1.0 - occlusion / float(SampleCount) * 0.55 * (1.0 - smoothstep(14.0, 36.0, centerDepth)));
}
