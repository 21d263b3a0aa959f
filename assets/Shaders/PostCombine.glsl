// The finished picture. The order of the keywords is that of the engine's PostProcessor.
#pragma keywords BLOOM OCCLUSION DEPTH_OF_FIELD
#include "Post.inc.glsl"
#pragma stage fragment
uniform sampler2D Blurred;
uniform sampler2D Corners;
uniform sampler2D Depth;
void main()
{
    vec3 color = texture(Source, uv).rgb;
#ifdef OCCLUSION
    vec2 step = 1.0 / vec2(textureSize(Corners, 0));
    float open = (texture(Corners, uv + step * vec2(-1.0, -1.0)).r + texture(Corners, uv + step * vec2(1.0, -1.0)).r
        + texture(Corners, uv + step * vec2(-1.0, 1.0)).r + texture(Corners, uv + step).r) * 0.25;
    color *= open;
#endif
#ifdef DEPTH_OF_FIELD
    float far = smoothstep(40.0, 160.0, distanceOf(texture(Depth, uv).r));
    color = mix(color, texture(Blurred, uv).rgb, far * 0.75);
#endif
#ifdef BLOOM
    vec4 glow = texture(Blurred, uv);
    color += glow.rgb * glow.a * 0.9;
#endif
    result = vec4(color, 1.0);
}
