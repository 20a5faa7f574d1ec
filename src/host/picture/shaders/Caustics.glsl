// Light as it falls through moving water, drawn flat to be projected on surfaces: bright where two scrolled copies of
// the pattern meet, and brightest along the veins where they are alike. Noise may interrupt the light.
#include "Common.glsl"

uniform sampler2D _SourceTex;
uniform vec4 _ProjectorColor;           //# Color #FFFFFF   linear
uniform vec4 _ProjectorScrollSpeed;     //# Vector 0 0 0 0   of the first copy, then of the second
uniform vec4 _ProjectorDisortionParam;  //# Vector 0 0 0 0   how many ripples run along x and y, and their speed

optional bool _ENABLE_CHROMATIC_ABERRATION;
uniform float _ProjectorChromaAmount;  // how far red and blue lie from green, in widths of the pattern

optional bool _ENABLE_NOISE;
uniform sampler2D _NoiseTex;
uniform vec4 _NoiseParam1;  // scroll / density, density, threshold
uniform vec4 _NoiseParam2;  // offset

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else

vec3 PatternAt(vec2 coord) {
    vec3 light = texture(_SourceTex, coord).rgb;
    if (_ENABLE_CHROMATIC_ABERRATION) {
        light.r = texture(_SourceTex, coord + _ProjectorChromaAmount).r;
        light.b = texture(_SourceTex, coord - _ProjectorChromaAmount).b;
    }
    return light;
}

/// 1 where the noise reaches the threshold, with a soft edge below it.
float Uninterrupted() {
    vec2 coord = (TexCoordAt + _NoiseParam1.xy * Time) * _NoiseParam1.z + _NoiseParam2.xy;
    return Across(_NoiseParam1.w - 0.1, _NoiseParam1.w, texture(_NoiseTex, coord).r);
}

void main() {
    vec2 phase = TexCoordAt.yx * _ProjectorDisortionParam.xy * 6.2831853 + Time * _ProjectorDisortionParam.z;
    vec2 coord = TexCoordAt + sin(phase) * 0.05 / max(_ProjectorDisortionParam.xy, 1.0);
    vec3 first = PatternAt(coord + _ProjectorScrollSpeed.xy * Time);
    vec3 second = PatternAt(coord + _ProjectorScrollSpeed.zw * Time);
    vec3 veins = exp(-abs(first - second) * 24);
    if (_ENABLE_NOISE) {
        veins *= Uninterrupted();
    }
    Pixel = vec4(sqrt(min(first, second)) * veins * _ProjectorColor.rgb, 1);
}
#endif
