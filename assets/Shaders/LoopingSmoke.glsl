// Looping smoke and debris, dimmed at night.
#pragma queue 3100
#pragma state cull=off blend=alpha write=off

// Fog never hides it completely, so that a tornado shows as a silhouette from afar.
#define FOG_STRENGTH 0.7
#include "Looping.inc.glsl"
