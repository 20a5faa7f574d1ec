// The shape of a mask: where the sprite is there at all. No colour comes of it.
//# queue 2500
//# two-sided
#include "Look.glsl"

#ifdef VERTEX
void main() {
    PlaceLook();
}
#else
void main() {
    if (OpacityOf(BaseColor().a) < 0.5) {
        discard;
    }
    Pixel = vec4(0);
}
#endif
