// Light as it falls through moving water, drawn flat to be projected on surfaces: bright where two scrolled copies of
// the pattern meet, and brightest along the veins where they are alike.
#include "Common.glsl"

uniform sampler2D _SourceTex;
uniform vec4 _ProjectorColor;           //# Color #FFFFFF   linear
uniform vec4 _ProjectorScrollSpeed;     //# Vector 0 0 0 0   of the first copy, then of the second
uniform vec4 _ProjectorDisortionParam;  //# Vector 0 0 0 0   how many ripples run along x and y, and their speed

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else
void main() {
    vec2 phase = TexCoordAt.yx * _ProjectorDisortionParam.xy * 6.2831853 + Time * _ProjectorDisortionParam.z;
    vec2 coord = TexCoordAt + sin(phase) * 0.05 / max(_ProjectorDisortionParam.xy, 1);
    vec3 first = texture(_SourceTex, coord + _ProjectorScrollSpeed.xy * Time).rgb;
    vec3 second = texture(_SourceTex, coord + _ProjectorScrollSpeed.zw * Time).rgb;
    vec3 veins = exp(-abs(first - second) * 24);
    Pixel = vec4(sqrt(min(first, second)) * veins * _ProjectorColor.rgb, 1);
}
#endif
