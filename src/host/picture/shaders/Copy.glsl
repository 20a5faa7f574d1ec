// The picture as it is.
#include "Common.glsl"

uniform sampler2D CameraImage;

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else
void main() {
    Pixel = texture(CameraImage, TexCoordAt);
}
#endif
