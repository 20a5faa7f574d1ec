// Light as it falls through moving water, drawn flat to be projected on surfaces: bright where two scrolled copies of
// the pattern meet.
#include "Common.glsl"

uniform sampler2D _SourceTex;
uniform vec4 _ProjectorColor;        //# Color #FFFFFF   linear
uniform vec4 _ProjectorScrollSpeed;  //# Vector 0 0 0 0   of the first copy, then of the second

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else
void main() {
    vec3 first = texture(_SourceTex, TexCoordAt + _ProjectorScrollSpeed.xy * Time).rgb;
    vec3 second = texture(_SourceTex, TexCoordAt + _ProjectorScrollSpeed.zw * Time).rgb;
    Pixel = vec4(min(first, second) * _ProjectorColor.rgb, 1);
}
#endif
