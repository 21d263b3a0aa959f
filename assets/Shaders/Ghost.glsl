// The color pass of a building preview, after water and glass.
#pragma queue 3003
#pragma state cull=off blend=alpha write=off
#include "Ghost.inc.glsl"
