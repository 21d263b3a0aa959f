// Figures shown in menus: a fixed light and no fog, whatever the time and weather of the world.
#define FIXED_LIGHT 1
#include "Entity.inc.glsl"
