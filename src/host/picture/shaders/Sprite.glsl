// Flat pictures. They are read, not lit: no light, fog or monochrome changes them.
//# two-sided
#include "Look.glsl"

uniform vec4 _SubColor;                  //# Color #FFFFFF    a second tint, which can fade apart from the first

#ifdef VERTEX
void main() {
    PlaceLook();
    ColorAt *= vec4(ToLinear(_SubColor.rgb), _SubColor.a);
}
#else
void main() {
    vec4 base = BaseColor();
    Pixel = vec4(GivenOff(base.rgb), OpacityOfPicture(base.a));
}
#endif
