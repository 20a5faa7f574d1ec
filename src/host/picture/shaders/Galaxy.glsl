// A sky to be projected on surfaces: a pattern seen through another one, with lights that come and go.
#include "Common.glsl"

uniform sampler2D _SourceTex;
uniform sampler2D _BlendTex;
uniform sampler2D _BlinkTex;
uniform vec4 _ProjectorScrollSpeed;  //# Vector 0 0 0 0   of the pattern, then of the other one
uniform vec4 _ProjectorBlinkParam;   // speed, -, least, most

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else
void main() {
    vec3 pattern = texture(_SourceTex, TexCoordAt + _ProjectorScrollSpeed.xy * Time).rgb;
    vec3 other = texture(_BlendTex, TexCoordAt + _ProjectorScrollSpeed.zw * Time).rgb;
    float blink = mix(_ProjectorBlinkParam.z, _ProjectorBlinkParam.w, 0.5 + 0.5 * sin(Time * _ProjectorBlinkParam.x));
    Pixel = vec4(pattern * other + texture(_BlinkTex, TexCoordAt).rgb * blink, 1);
}
#endif
