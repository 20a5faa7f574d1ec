// Lines look like sprites.
#include "Sprite.glsl"
