// Creatures, players, held things and everything else that is no part of the terrain.
#include "Entity.inc.glsl"
