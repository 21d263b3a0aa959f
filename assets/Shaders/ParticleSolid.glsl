// Block debris: alpha-tested and written to the depth buffer.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma queue 2450
#pragma state cull=off
#define ALPHA_TEST 1
#include "Particle.inc.glsl"
