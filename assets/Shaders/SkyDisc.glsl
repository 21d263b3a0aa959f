// The sun or the moon: the texture in the middle of the quad, with a halo around it.
#pragma property texture _MainTex
#pragma property color _HaloColor 1 1 1 0.5
// Multiplies the colour near the horizon.
#pragma property color _LowColor 1 1 1 1
// How much the disc fades by day: 0 for the sun, 1 for the moon.
#pragma property float _Fading 0
#pragma queue 2610
#pragma state cull=off blend=alpha write=off
#include "Celestial.inc.glsl"

#pragma stage fragment
const float DiscSize = 0.3;
uniform float _SunLightIntensity;
void main()
{
    vec4 disc = texture(_MainTex, corner * (0.5 / DiscSize) + 0.5);
    disc.a *= step(max(abs(corner.x), abs(corner.y)), DiscSize) * smoothstep(-0.012, 0.012, elevation);
    float halo = max(1.0 - length(corner), 0.0);
    halo *= halo * _HaloColor.a * smoothstep(-0.1, 0.05, elevation);
    vec3 color = mix(_HaloColor.rgb, disc.rgb * tint.rgb, disc.a) * mix(_LowColor.rgb, vec3(1.0), smoothstep(0.0, 0.35, elevation));
    // By day it is pale and has no halo, and the sky shows through its darker parts.
    float day = _Fading * smoothstep(0.3, 0.9, _SunLightIntensity);
    float opacity = mix(mix(halo, 1.0, disc.a), 0.5 * disc.a * disc.g * disc.g, day);
    fragColor = vec4(mix(color, vec3(1.0), day), opacity * tint.a);
}
