// A texture that turns into another. Colours are mixed as they are stored, not as light.
#include "Common.glsl"

uniform sampler2D _MainTex;  //# Texture white
uniform sampler2D _SideTex;  //# Texture white
uniform float _Weight;       //# Range 0 1 0
uniform bool _MAIN_IS_COLOR;
uniform bool _SIDE_IS_COLOR;

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else

vec4 Stored(vec4 sampled, bool isColor) {
    return isColor ? vec4(ToSrgb(sampled.rgb), sampled.a) : sampled;
}

void main() {
    Pixel = mix(Stored(textureLod(_MainTex, TexCoordAt, 0), _MAIN_IS_COLOR),
                Stored(textureLod(_SideTex, TexCoordAt, 0), _SIDE_IS_COLOR), _Weight);
}
#endif
