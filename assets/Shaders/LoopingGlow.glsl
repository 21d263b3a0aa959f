// Looping flames and sparks: additive blending.
#pragma property float _Intensity 1
#pragma queue 3110
#pragma state cull=off blend=add write=off

#define ADDITIVE 1
#include "Looping.inc.glsl"
