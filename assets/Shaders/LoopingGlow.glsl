// Looping flames and sparks. They are not lit, and not additive: against a bright sky that would turn them white.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma property color _EndColor 1 1 1 1
#pragma property vector _Timing 1 1 1 0
#pragma property vector _Radius 0 0 1 1
#pragma property vector _Motion 0 0 0 0
#pragma property vector _Offset 0 0 0 0
#pragma property vector _Size 1 1 0 0
#pragma property float _Intensity 1
#pragma queue 3110
#pragma state cull=off blend=alpha write=off

#define ADDITIVE 1
#include "Looping.inc.glsl"
