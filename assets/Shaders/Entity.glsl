// Creatures, players, held items and other objects that are not terrain.
#include "Entity.inc.glsl"
