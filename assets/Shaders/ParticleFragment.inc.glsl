// The fragment stage of all particles. Define ADDITIVE for glowing ones; FOG_STRENGTH below 1 keeps them visible in dense fog.
// Materials with the keyword SOFT fade out where they touch other geometry, unless the quality level is low.
#pragma keywords SOFT SOFT_PARTICLES
#pragma stage fragment
#ifndef FOG_STRENGTH
#define FOG_STRENGTH 1.0
#endif

in vec2 uv;
in vec4 tint;
in vec4 fog;
out vec4 fragColor;

#if defined(SOFT) && defined(SOFT_PARTICLES) && !defined(ALPHA_TEST)
#define READS_DEPTH 1
uniform sampler2D SceneDepth;

float linearDepth(float depth)
{
    return Depth.y / (depth * 2.0 - 1.0 + Depth.x);
}

// 0 where the particle touches other geometry, 1 where that is half a particle's width behind it.
float softness()
{
    float distance = linearDepth(gl_FragCoord.z);
    float gap = linearDepth(texelFetch(SceneDepth, ivec2(gl_FragCoord.xy), 0).r) - distance;
    float width = distance * Depth.z / max(length(vec2(dFdx(uv.x), dFdy(uv.x))), 1e-5);
    return clamp(gap / (width * 0.5), 0.0, 1.0);
}
#endif

void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
#ifdef ALPHA_TEST
    if (color.a < 0.5)
        discard;
    color.a = 1.0;
#endif
#ifdef READS_DEPTH
    color.a *= softness();
#endif
#ifdef ADDITIVE
    fragColor = vec4(color.rgb, color.a * (1.0 - fog.a));
#else
    fragColor = vec4(mix(color.rgb, fog.rgb, fog.a * FOG_STRENGTH), color.a);
#endif
}
