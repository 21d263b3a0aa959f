// The fragment stage of all particles. Define ADDITIVE for glowing ones; FOG_STRENGTH below 1 keeps them visible in dense fog.
#pragma stage fragment
#ifndef FOG_STRENGTH
#define FOG_STRENGTH 1.0
#endif

in vec2 uv;
in vec4 tint;
in vec4 fog;
out vec4 fragColor;
void main()
{
    vec4 color = texture(_MainTex, uv) * tint;
#ifdef ALPHA_TEST
    if (color.a < 0.5)
        discard;
    color.a = 1.0;
#endif
#ifdef ADDITIVE
    fragColor = vec4(color.rgb, color.a * (1.0 - fog.a));
#else
    fragColor = vec4(mix(color.rgb, fog.rgb, fog.a * FOG_STRENGTH), color.a);
#endif
}
