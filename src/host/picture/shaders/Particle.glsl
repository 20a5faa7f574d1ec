// Particles look like sprites.
#include "Sprite.glsl"
