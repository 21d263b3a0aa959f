// Transparent entities: ghosts, previews, potions.
#pragma queue 3000
#pragma state blend=alpha write=off
#define TRANSPARENT 1
#include "Entity.inc.glsl"
