// Flat pictures. They are read, not lit: no light, fog or monochrome changes them.
//# two-sided
#include "Look.glsl"

#ifdef VERTEX
void main() {
    PlaceLook();
}
#else
void main() {
    vec4 base = BaseColor();
    Pixel = vec4(GivenOff(base.rgb), OpacityOf(base.a));
}
#endif
