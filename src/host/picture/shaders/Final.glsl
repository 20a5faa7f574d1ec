// The camera's image with its screen effects, in the order in which they lie on each other. All colours are linear,
// unless they say otherwise.
#include "Common.glsl"

uniform sampler2D CameraImage;
uniform sampler2D OverlayImage;

optional float _OverlayIntensity;

optional bool _VIGNETTE_COLOR_MODE_HSV_SHIFT;
uniform vec4 _VignetteHSV_Params1;  // 1, 1, 1, aspect
uniform vec4 _VignetteHSV_Params2;  // centre, intensity, smoothness
uniform vec4 _VignetteHSV_Params3;  // shifts of hue, saturation and value

optional bool _VIGNETTE;
optional bool _VIGNETTE_COLOR_REPLACE;
uniform vec4 _Vignette_Params1;  // colour, aspect
uniform vec4 _Vignette_Params2;  // centre, intensity, smoothness

optional bool _SCREEN_LENS_FLARE;
uniform vec4 _ScreenLensFlareParam;   // place, radius
uniform vec4 _ScreenLensFlareCentre;  // where the picture shows what is straight ahead
uniform vec4 _ScreenLensFlareColor;   // sRGB

optional bool _COLOR_FADE;
uniform vec4 _ColorFadeColor;
optional bool _COLOR_FADE_BLINK;
uniform vec4 _ColorFadeBlinkColor;
uniform sampler2D _ColorFadeBlink_Texture;
optional bool _COLOR_AUTO_FADE_BLINK;
uniform vec4 _ColorAutoFadeBlinkColor;
uniform sampler2D _ColorAutoFadeBlink_Texture;

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else

/// 1 in the middle, falling to 0 outwards.
float Clearness(vec4 params1, vec4 params2) {
    vec2 d = (TexCoordAt - params2.xy) * params2.z * vec2(params1.w, 1);
    return pow(max(0.0, 1 - dot(d, d)), params2.w);
}

vec3 ToHsv(vec3 c) {
    vec4 p = c.g < c.b ? vec4(c.bg, -1, 2.0 / 3) : vec4(c.gb, 0, -1.0 / 3);
    vec4 q = c.r < p.x ? vec4(p.xyw, c.r) : vec4(c.r, p.yzx);
    float range = q.x - min(q.w, q.y);
    return vec3(abs(q.z + (q.w - q.y) / (6 * range + 1e-10)), range / (q.x + 1e-10), q.x);
}

vec3 FromHsv(vec3 c) {
    vec3 channels = clamp(abs(fract(c.x + vec3(0, 2.0 / 3, 1.0 / 3)) * 6 - 3) - 1, 0.0, 1.0);
    return c.z * mix(vec3(1), channels, c.y);
}

vec3 Shifted(vec3 light, vec3 shift) {
    vec3 hsv = ToHsv(light) + shift;
    return FromHsv(vec3(hsv.x, clamp(hsv.y, 0.0, 1.0), max(hsv.z, 0.0)));
}

float SoftDisc(vec2 centre, float radius) {
    vec2 d = (TexCoordAt - centre) * vec2(ScreenAspect, 1);
    float inside = max(0.0, 1 - length(d) / max(radius, 1e-6));
    return inside * inside;
}

/// A disc at the sun and three smaller ones on the line through what lies straight ahead.
vec3 LensFlare() {
    vec2 sun = _ScreenLensFlareParam.xy;
    float radius = _ScreenLensFlareParam.z * 0.1;
    float amount = SoftDisc(sun, radius);
    for (int i = 1; i <= 3; ++i) {
        amount += SoftDisc(mix(sun, _ScreenLensFlareCentre.xy, i * 0.6), radius * 0.4 / i) * 0.3;
    }
    return ToLinear(_ScreenLensFlareColor.rgb) * amount;
}

vec3 Under(vec3 light, vec4 color, float coverage) {
    return mix(light, color.rgb, clamp(color.a * coverage, 0.0, 1.0));
}

void main() {
    vec3 light = texture(CameraImage, TexCoordAt).rgb;
    if (_OverlayIntensity > 0) {
        vec4 overlay = texture(OverlayImage, TexCoordAt);
        light = light * (1 - overlay.a * _OverlayIntensity) + overlay.rgb * _OverlayIntensity;
    }
    if (_VIGNETTE_COLOR_MODE_HSV_SHIFT) {
        float clearness = Clearness(_VignetteHSV_Params1, _VignetteHSV_Params2);
        light = Shifted(light, _VignetteHSV_Params3.xyz * (1 - clearness));
    }
    if (_VIGNETTE) {
        float clearness = Clearness(_Vignette_Params1, _Vignette_Params2);
        light = _VIGNETTE_COLOR_REPLACE ? mix(_Vignette_Params1.rgb, light, clearness)
                                        : light * mix(_Vignette_Params1.rgb, vec3(1), clearness);
    }
    if (_SCREEN_LENS_FLARE) {
        light += LensFlare();
    }
    if (_COLOR_FADE) {
        light = Under(light, _ColorFadeColor, 1);
    }
    if (_COLOR_FADE_BLINK) {
        light = Under(light, _ColorFadeBlinkColor, texture(_ColorFadeBlink_Texture, TexCoordAt).r);
    }
    if (_COLOR_AUTO_FADE_BLINK) {
        light = Under(light, _ColorAutoFadeBlinkColor, texture(_ColorAutoFadeBlink_Texture, TexCoordAt).r);
    }
    Pixel = vec4(light, 1);
}
#endif
