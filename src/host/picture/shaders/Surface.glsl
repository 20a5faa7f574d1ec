// Solid things in the light of their surroundings.
//# queue 2000
#include "Lighting.glsl"

#ifdef VERTEX
void main() {
    PlaceLook();
}
#else
void main() {
    Pixel = Look(BaseColor(), FallingLight());
}
#endif
