// The finished picture, from amounts of light to what screens expect.
#include "Common.glsl"

uniform sampler2D CameraImage;

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else
void main() {
    Pixel = vec4(ToSrgb(texture(CameraImage, TexCoordAt).rgb), 1);
}
#endif
