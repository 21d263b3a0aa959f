// The depth pass of a building preview.
#pragma queue 3002
#pragma state cull=off blend=alpha write=on
#define DEPTH_ONLY 1
#include "Ghost.inc.glsl"
