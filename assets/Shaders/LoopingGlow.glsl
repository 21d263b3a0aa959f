// Looping flames and sparks. They are not lit, and not additive: against a bright sky that would turn them white.
#pragma property float _Intensity 1
#pragma queue 3110
#pragma state cull=off blend=alpha write=off

#define ADDITIVE 1
#include "Looping.inc.glsl"
