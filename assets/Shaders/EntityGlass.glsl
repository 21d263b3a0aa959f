// The same for things one can see through: ghosts, previews, potions.
#pragma queue 3000
#pragma state blend=alpha write=off
#define GLASS 1
#include "Entity.inc.glsl"
