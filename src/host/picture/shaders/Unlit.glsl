// Solid things that need no light.
//# queue 2000
#include "Look.glsl"

#ifdef VERTEX
void main() {
    PlaceLook();
}
#else
void main() {
    Pixel = Look(BaseColor(), vec3(1));
}
#endif
