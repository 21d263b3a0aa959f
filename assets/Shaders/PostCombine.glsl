// Final composite. The keyword order must match the bit mask in PostProcessor.Finish.
#pragma keywords BLOOM OCCLUSION DEPTH_OF_FIELD
#include "Post.inc.glsl"
#pragma stage fragment
uniform sampler2D Blurred;
uniform sampler2D Occlusion;
uniform sampler2D Depth;
void main()
{
    vec3 color = texture(Source, uv).rgb;
#ifdef OCCLUSION
    vec2 step = 1.0 / vec2(textureSize(Occlusion, 0));
    float visibility = (texture(Occlusion, uv + step * vec2(-1.0, -1.0)).r + texture(Occlusion, uv + step * vec2(1.0, -1.0)).r
        + texture(Occlusion, uv + step * vec2(-1.0, 1.0)).r + texture(Occlusion, uv + step).r) * 0.25;
    color *= visibility;
#endif
#ifdef DEPTH_OF_FIELD
    // The sky stays sharp, or the stars would vanish.
    float depth = texture(Depth, uv).r;
    float far = depth < 1.0 ? smoothstep(50.0, 200.0, linearDepth(depth)) : 0.0;
    color = mix(color, texture(Blurred, uv).rgb, far * 0.6);
#endif
#ifdef BLOOM
    vec4 glow = texture(Blurred, uv);
    color += glow.rgb * glow.a * 0.45;
#endif
    fragColor = vec4(color, 1.0);
}
