// Smoke, debris, lines and trails: unlit and double-sided.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma queue 3100
#pragma state cull=off blend=alpha write=off
#include "Particle.inc.glsl"
