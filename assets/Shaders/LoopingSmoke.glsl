// Looping smoke and debris, dimmed at night.
#pragma property texture _MainTex
#pragma property color _Color 1 1 1 1
#pragma property color _EndColor 1 1 1 1
#pragma property vector _Timing 1 1 1 0
#pragma property vector _Radius 0 0 1 1
#pragma property vector _Motion 0 0 0 0
#pragma property vector _Offset 0 0 0 0
#pragma property vector _Size 1 1 0 0
#pragma queue 3100
#pragma state cull=off blend=alpha write=off

// Fog never hides it completely, so that a tornado shows as a silhouette from afar.
#define FOG_STRENGTH 0.7
#include "Looping.inc.glsl"
