// Sparks, flames and magic: additive blending.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma queue 3110
#pragma state cull=off blend=add write=off
#define ADDITIVE 1
#include "Particle.inc.glsl"
