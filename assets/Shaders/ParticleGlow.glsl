// Sparks, flames and magic: adds its light to what lies behind.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma queue 3110
#pragma state cull=off blend=add write=off
#define GLOWS 1
#include "Particle.inc.glsl"
