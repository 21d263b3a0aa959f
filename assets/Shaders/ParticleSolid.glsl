// Splinters of blocks: hard edges, hidden by what stands before them.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma queue 2450
#pragma state cull=off
#define SOLID 1
#include "Particle.inc.glsl"
