// How solid things look, lit or not: the part that Surface and Unlit share.
#include "Common.glsl"
#include "Air.glsl"

uniform sampler2D _MainTex;              //# Texture white
uniform vec4 _MainTex_ST;
uniform vec4 _TintColor;                 //# Color #FFFFFF
uniform vec4 _EmissionColor;             //# Color #000000
uniform vec4 _BaseAddColor;              //# Color #00000000
uniform vec4 _InteractionHighlightColor; //# Color #FFFFFF
uniform float _Alpha;                    //# Range 0 1 1
uniform float _DitherAlpha;              //# Range 0 1 1
uniform float _DitherSpace;              //# Float 0.1
uniform float _IconAlpha;                //# Range 0 1 1
uniform float _Transition;               //# Range 0 1 0   from 0 to 1 the surface brightens

uniform float _Outline;                  //# Float 0
uniform vec4 _OutlineColor;              //# Color #000000
optional bool _OUTLINE_SHAPE;            // on while the outline is drawn

uniform float _MonochromeEnabled;        //# Float 1
optional float _LocalMonochrome;         //# Range 0 1 0   greys this material alone, also a sprite
optional float _GlobalMonochrome;
uniform vec4 _GlobalMonochromeColor;
uniform vec4 _GlobalMonochromeWeight;

optional bool _ENABLE_DITHER_ALPHA;
optional bool _ENABLE_HOLOGRAM;
optional float _GlitchIntensity;         //# Float 0
optional float _NoiseOffset;             //# Float 0   tears rows sideways as a glitch does, in their own colours
optional float _HoloGlitchIntensity;     //# Float 0     the share of thin layers of the surface that flash
uniform float _HoloGlitchSpeed;          //# Float 20    how often in a second other layers do
optional vec4 _SecondRimColor;           //# Color #00000000   glows where the surface turns away from the eye

optional bool _BG_HOLOGRAM;              // the material takes part when the scene turns into a hologram
uniform sampler2D _BG_HologramNoiseMap;
uniform vec4 _BG_HologramNoiseColor;
uniform vec4 _BG_HologramParam;          // of the bands: offset, probability, speed, width
uniform vec4 _BG_HologramParam2;         // of the brightness: speed, least, most; then how far the bands jump
uniform vec4 _BG_HologramParam3;         // of the distance fade: rate, 1 / radius; then 1 while the hologram is on

optional bool _PARTICLE_FADE_ENABLED;
uniform float _DisolveParam;             //# Float 0
uniform vec4 _DisolveEdgeColor;          //# Color #00000000
uniform vec4 _ParticleFadeAddColor;      //# Color #00000000

optional vec4 _UVNoiseParam;             //# Vector 0 0 0 0   z is the share of the surface that specks eat away

optional float _FillAmount;              //# Range 0 1 1
optional vec4 _RectFillParam;            //# Vector 1 0 0 0
uniform vec4 _SpriteRect;                //# Vector 0 0 1 1   where a sprite lies in its texture

optional bool _CLIPPED;                  // on inside a scrolling area
uniform mat4 _ClipSpace;                 // what shows of that area lies from (0, 0) to (1, 1)

uniform float _EnableSearchWaveLocal;    //# Float 0

// An item that is inspected. The lines have a speed in m/s, a number per metre, the share that they cover, and 1 if
// they run along z instead of upwards. The rim has the exponent of its falloff, and a brightness.
uniform vec4 _InformationIndicateParam;     //# Vector 0 0 0 0
optional vec4 _InformationIndicateLineColor; //# Color #00000000
uniform vec4 _InformationIndicateRimParam;  //# Vector 0 0 0 0
optional vec4 _InformationIndicateRimColor;  //# Color #00000000

#ifdef VERTEX

layout(location = 8) in vec4 _BaseColor;  //# Color #FFFFFF    may differ between instances, as the next one may
layout(location = 9) in vec4 _Color;      //# Color #FFFFFF

// Colours are turned into light here, once for each vertex instead of once for each pixel.
flat out vec3 AddedLight;
flat out vec3 Highlight;

void PlaceLook() {
    PlaceVertex(_OUTLINE_SHAPE ? _Outline * 0.05 : 0);
    ColorAt *= vec4(ToLinear(_BaseColor.rgb) * ToLinear(_Color.rgb) * ToLinear(_TintColor.rgb),
                    _BaseColor.a * _Color.a * _TintColor.a * _IconAlpha);
    AddedLight = ToLinear(_EmissionColor.rgb) + ToLinear(_BaseAddColor.rgb) + ToLinear(vec3(_Transition));
    Highlight = ToLinear(_InteractionHighlightColor.rgb);
}

#else

flat in vec3 AddedLight;
flat in vec3 Highlight;

/// Rows of a glitching picture jump sideways, a few at a time.
vec2 Glitched(vec2 coord, float intensity) {
    float row = floor(coord.y * 40);
    float jump = fract(sin(row * 12.9898 + floor(Time * 20) * 78.233) * 43758.5453);
    return jump > 0.7 ? coord + vec2((jump - 0.85) * intensity, 0) : coord;
}

/// Colour and opacity before any light falls on it.
vec4 BaseColor() {
    float tear = max(_GlitchIntensity, 0.0) + _NoiseOffset;
    vec2 coord = tear != 0 ? Glitched(TexCoordAt, tear) : TexCoordAt;
    return texture(_MainTex, coord * _MainTex_ST.xy + _MainTex_ST.zw) * ColorAt;
}

bool IsFilled() {
    if (_FillAmount >= 1 && _RectFillParam.x >= 1) {
        return true;
    }
    vec2 coord = (TexCoordAt - _SpriteRect.xy) / _SpriteRect.zw;
    vec2 fromCentre = coord - 0.5;
    float turn = fract(atan(fromCentre.x, fromCentre.y) / 6.2831853);  // clockwise from the top
    return (_FillAmount >= 1 || turn < _FillAmount) && (_RectFillParam.x >= 1 || coord.x < _RectFillParam.x);
}

bool IsClipped() {
    if (!_CLIPPED) {
        return false;
    }
    vec2 place = (_ClipSpace * vec4(WorldAt, 1)).xy;
    return any(lessThan(place, vec2(0))) || any(greaterThan(place, vec2(1)));
}

/// Compares with a pattern of four by four pixels, so that `alpha` of all pixels stay.
bool IsLeftOut(float alpha) {
    const int Pattern[16] = int[](0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5);
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    return alpha <= (Pattern[cell.y * 4 + cell.x] + 0.5) / 16;
}

bool IsEaten() {
    if (_UVNoiseParam.z <= 0) {
        return false;
    }
    vec2 speck = floor(TexCoordAt * 40);
    return fract(sin(dot(speck, vec2(12.9898, 78.233))) * 43758.5453) < _UVNoiseParam.z;
}

/// Ends the pixel where the surface has a hole, and gives how opaque the rest of it is.
float OpacityOf(float alpha) {
    float faded = _Alpha * _DitherAlpha;
    bool isDissolved = _PARTICLE_FADE_ENABLED && TexCoordAt.y < _DisolveParam;
    if (isDissolved || IsEaten() || !IsFilled() || IsClipped() || (_ENABLE_DITHER_ALPHA && IsLeftOut(faded))) {
        discard;
    }
    return _ENABLE_DITHER_ALPHA ? alpha : alpha * faded;
}

/// The same for flat pictures: they are gone where the transition sphere covers the world.
float OpacityOfPicture(float alpha) {
    bool isOutside = _TransitionEnabled > 0.5 && distance(WorldAt, _Transition_Center.xyz) > _Transition_Param.x;
    return OpacityOf(isOutside && !_DISABLE_RADIUS_TRANSITION ? alpha * (1 - _Transition_Color.a) : alpha);
}

vec3 HologramBlue(vec3 light) {
    return mix(light, vec3(dot(light, vec3(0.3, 0.6, 0.1))) * vec3(0.5, 1.1, 1.8), 0.85);
}

vec3 Hologram(vec3 light) {
    float lines = 0.6 + 0.4 * sin(WorldAt.y * 400 - Time * 10);
    return HologramBlue(light) * lines;
}

/// The surface swells and dims, bands of light run up it, and it darkens with distance.
vec3 BackgroundHologram(vec3 light) {
    vec4 bands = _BG_HologramParam;
    float jump = step(0.8, fract(sin(floor(Time * 12)) * 43758.5453)) * _BG_HologramParam2.w;
    float row = WorldAt.y / max(bands.w, 0.001) + bands.x - Time * bands.z + jump;
    float band = 1 - step(bands.y, textureLod(_BG_HologramNoiseMap, vec2(0.5, row), 0).r);
    float flush = mix(_BG_HologramParam2.y, _BG_HologramParam2.z, 0.5 + 0.5 * sin(Time * _BG_HologramParam2.x));
    float fade = _BG_HologramParam3.x * min(distance(WorldAt, CameraPosition) * _BG_HologramParam3.y, 1.0);
    return (HologramBlue(light) * flush + ToLinear(_BG_HologramNoiseColor.rgb) * band) * (1 - fade);
}

vec3 Dissolving(vec3 light) {
    float edge = 1 - Across(_DisolveParam, _DisolveParam + 0.03, TexCoordAt.y);
    return mix(light, ToLinear(_DisolveEdgeColor.rgb), edge * _DisolveEdgeColor.a) + _ParticleFadeAddColor.rgb;
}

/// The moving lines and the rim of an item that is inspected.
vec3 InformationLight() {
    vec4 lines = _InformationIndicateParam;
    float along = (lines.w > 0.5 ? WorldAt.z : WorldAt.y) - Time * lines.x;
    float line = 1 - Across(lines.z, lines.z * 2, abs(fract(along * lines.y) * 2 - 1));
    float edgeOn = clamp(1 - dot(normalize(NormalAt), normalize(CameraPosition - WorldAt)), 0.0001, 1.0);
    float rim = pow(edgeOn, _InformationIndicateRimParam.x) * _InformationIndicateRimParam.y;
    return ToLinear(_InformationIndicateLineColor.rgb) * _InformationIndicateLineColor.a * line +
           ToLinear(_InformationIndicateRimColor.rgb) * _InformationIndicateRimColor.a * rim;
}

vec3 Monochrome(vec3 light) {
    vec3 drained = ToLinear(_GlobalMonochromeColor.rgb) * dot(light, _GlobalMonochromeWeight.rgb);
    return mix(light, drained, clamp(_GlobalMonochrome * _MonochromeEnabled, 0.0, 1.0));
}

/// From the light that a surface gives off to what reaches the eye.
vec3 SeenThroughAir(vec3 light) {
    if (_ENABLE_HOLOGRAM || _GlitchIntensity > 0) {
        light = Hologram(light);
    }
    if (_BG_HOLOGRAM && _BG_HologramParam3.z > 0.5) {
        light = BackgroundHologram(light);
    }
    if (_PARTICLE_FADE_ENABLED) {
        light = Dissolving(light);
    }
    if (_InformationIndicateLineColor.a + _InformationIndicateRimColor.a > 0) {
        light += InformationLight();
    }
    if (_ENABLE_GLOBAL_PROJECTION_MAPPING) {
        light += ProjectedAt(WorldAt);
    }
    if (_ENABLE_SEARCH_WAVE) {
        light += SearchWaveAt(WorldAt, _EnableSearchWaveLocal > 0.5);
    }
    light = Fogged(light, WorldAt);
    if (_TransitionEnabled > 0.5 && !_DISABLE_RADIUS_TRANSITION) {
        light = UnderTransition(light, WorldAt);
    }
    return _GlobalMonochrome > 0 ? Monochrome(light) : light;
}

/// What the surface itself adds to the light that it throws back.
vec3 GivenOff(vec3 light) {
    vec3 given = (light + AddedLight) * Highlight;
    return mix(given, vec3(dot(given, vec3(0.3, 0.6, 0.1))), _LocalMonochrome);
}

vec3 RimLight() {
    float facing = abs(dot(normalize(NormalAt), normalize(CameraPosition - WorldAt)));
    return ToLinear(_SecondRimColor.rgb) * _SecondRimColor.a * (1 - facing) * (1 - facing);
}

vec3 HoloGlitched(vec3 light) {
    float chance = fract(sin(floor(WorldAt.y * 80) * 12.9898 + floor(Time * _HoloGlitchSpeed) * 78.233) * 43758.5453);
    return chance < _HoloGlitchIntensity ? HologramBlue(light) * 2 + 0.2 : light;
}

vec4 Look(vec4 base, vec3 lightOnIt) {
    vec3 light = _OUTLINE_SHAPE ? ToLinear(_OutlineColor.rgb) : GivenOff(base.rgb * lightOnIt);
    if (_SecondRimColor.a > 0) {
        light += RimLight();
    }
    if (_HoloGlitchIntensity > 0) {
        light = HoloGlitched(light);
    }
    return vec4(SeenThroughAir(light), OpacityOf(base.a));
}

#endif
