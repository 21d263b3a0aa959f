// Stars, their trails and the haze of the galaxy: each quad is a soft dot.
#pragma queue 2600
#pragma state cull=off blend=add write=off
#define STARS 1
#include "Celestial.inc.glsl"

#pragma stage fragment
void main()
{
    float falloff = max(1.0 - dot(corner, corner), 0.0);
    fragColor = vec4(tint.rgb, tint.a * falloff * falloff);
}
