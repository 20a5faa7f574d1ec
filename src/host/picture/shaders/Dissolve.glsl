// A lit surface that crumbles away in small blocks, and is cut off above a height.
//# queue 2000
//# two-sided
#include "Lighting.glsl"

uniform float _DissolveAlpha;     //# Range 0 1 1    the share of the blocks that is there
uniform float _VerticalPosition;  //# Float 100000   the height in the world, in metres, above which nothing is

#ifdef VERTEX
void main() {
    PlaceLook();
}
#else

/// From 0 up to, but without, 1: the same for a block of four centimetres, and at random from block to block.
float BlockNumber() {
    vec3 block = floor(WorldAt * 25 + 0.37);  // the offset keeps walls at round coordinates off the blocks' borders
    return fract(sin(dot(block, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
}

void main() {
    Pixel = Look(BaseColor(), FallingLight());  // first, as textures are only sharp where the pixels beside go on, too
    if (WorldAt.y > _VerticalPosition || BlockNumber() >= _DissolveAlpha) {
        discard;
    }
}
#endif
