// What lies between a surface and the eye, and what sweeps over surfaces through the air: fog, the search wave, the
// transition sphere, projected patterns. All of it is the scene's, and the same for every surface.

uniform vec4 _FogMixParam;  // how much fog is added to a surface, and multiplied with it; the rest replaces it
optional float _GlobalFogPower;  // from 0 to 1: fades everything into the fog, however near it is

optional bool _ENABLE_HIGHT_FOG;
optional bool _ENABLE_HIGHT_FOG_ATTENUATION_FROM_CAMERA;
optional bool _ENABLE_HIGHT_FOG_ATTENUATION_FROM_POINT;
uniform vec4 _HightFogColor;             // linear
uniform vec4 _HightFogParams;            // bottom, 1 / height
uniform float _HightFogReverse;
uniform vec4 _HightFogAttenCameraParam;  // nearest distance, 1 / band
uniform vec4 _HightFogAttenPointParam;
uniform vec4 _HightFogAttenPointPosition;
optional bool _ENABLE_HIGHT_FOG_ANIMATION;
uniform vec4 _HightFogAnimationParams;  // of noise: its fineness and speed, and how far it lowers and lifts the fog
uniform sampler2D _FennicNoiseTex;

optional bool _ENABLE_SEARCH_WAVE;
uniform vec4 _SearchWave_PositionWS;
uniform vec4 _SearchWave_Color;
uniform vec4 _SearchWave_Params;  // inner radius, radius, 1 / width, intensity; the same for the next two
uniform vec4 _SearchWave_Band_Params;
uniform vec4 _SearchWave_Recv_Params;
uniform vec4 _SearchWave_Recv_Color;

optional float _TransitionEnabled;
optional bool _DISABLE_RADIUS_TRANSITION;  // the one that is a material's own: it is never covered
uniform vec4 _Transition_Center;
uniform vec4 _Transition_Param;       // radius, 1 / radius, progress
uniform vec4 _Transition_Color;       // linear
uniform vec4 _Transition_Edge_Param;  // width, inner radius, 1 / (radius - inner radius)
uniform vec4 _Transition_Edge_Color;  // linear

optional bool _ENABLE_GLOBAL_PROJECTION_MAPPING;
uniform mat4 _ProjectorMatrixVP;
uniform sampler2D _ProjectorTexture;

// The values of FogMode that draw fog.
const float LinearFog = 1;
const float ExponentialFog = 2;
const float ExponentialSquaredFog = 3;

float DepthFogAt(float distance) {
    float density = FogParams.y * distance;
    if (FogParams.x == LinearFog) {
        return Across(FogParams.z, FogParams.w, distance);
    }
    if (FogParams.x == ExponentialFog) {
        return 1 - exp(-density);
    }
    return FogParams.x == ExponentialSquaredFog ? 1 - exp(-density * density) : 0.0;
}

/// How far the fog is lifted here, as a share of its height. At a fineness and speed of 1, swells of about 2.5 metres
/// drift at 1 m/s.
float LiftAt(vec3 place) {
    vec2 coord = (place.xz * _HightFogAnimationParams.x + Time * _HightFogAnimationParams.y) * 0.05;
    return mix(_HightFogAnimationParams.z, _HightFogAnimationParams.w, texture(_FennicNoiseTex, coord).r);
}

float HeightFogAt(vec3 place) {
    float height = (place.y - _HightFogParams.x) * _HightFogParams.y;
    if (_ENABLE_HIGHT_FOG_ANIMATION) {
        height -= LiftAt(place);
    }
    height = clamp(height, 0.0, 1.0);
    float amount = _HightFogReverse > 0.5 ? height : 1 - height;
    if (_ENABLE_HIGHT_FOG_ATTENUATION_FROM_CAMERA) {
        float away = distance(place, CameraPosition);
        amount *= clamp((away - _HightFogAttenCameraParam.x) * _HightFogAttenCameraParam.y, 0.0, 1.0);
    }
    if (_ENABLE_HIGHT_FOG_ATTENUATION_FROM_POINT) {
        float away = distance(place, _HightFogAttenPointPosition.xyz);
        amount *= clamp((away - _HightFogAttenPointParam.x) * _HightFogAttenPointParam.y, 0.0, 1.0);
    }
    return amount;
}

vec3 UnderFog(vec3 light, vec3 fog, float amount) {
    vec2 share = _FogMixParam.xy;
    return mix(light, (light + fog) * share.x + light * fog * share.y + fog * (1 - share.x - share.y), amount);
}

vec3 Fogged(vec3 light, vec3 place) {
    if (FogColor.a > 0) {
        float amount = DepthFogAt(distance(place, CameraPosition));
        light = UnderFog(light, FogColor.rgb, max(amount, _GlobalFogPower));
    }
    if (_ENABLE_HIGHT_FOG) {
        light = UnderFog(light, _HightFogColor.rgb, HeightFogAt(place) * (1 - _GlobalFogPower));
    }
    return light;
}

/// How strongly a shell lights what stands in it: rising from its inside to its front, and nothing beyond.
float ShellAt(vec4 params, float distance) {
    float across = (distance - params.x) * params.z;
    return across >= 0 && across <= 1 ? across * params.w : 0.0;
}

vec3 SearchWaveAt(vec3 place, bool isReceiving) {
    float away = distance(place, _SearchWave_PositionWS.xyz);
    float front = ShellAt(_SearchWave_Params, away) + ShellAt(_SearchWave_Band_Params, away);
    float received = isReceiving ? ShellAt(_SearchWave_Recv_Params, away) : 0.0;
    return ToLinear(_SearchWave_Color.rgb) * front + ToLinear(_SearchWave_Recv_Color.rgb) * received;
}

/// The world shows inside the sphere only. The edge band lies just within its radius.
vec3 UnderTransition(vec3 light, vec3 place) {
    float away = distance(place, _Transition_Center.xyz);
    if (away > _Transition_Param.x) {
        return mix(light, _Transition_Color.rgb, _Transition_Color.a);
    }
    float edge = clamp((away - _Transition_Edge_Param.y) * _Transition_Edge_Param.z, 0.0, 1.0);
    return mix(light, _Transition_Edge_Color.rgb, _Transition_Edge_Color.a * edge);
}

vec3 ProjectedAt(vec3 place) {
    vec4 seen = _ProjectorMatrixVP * vec4(place, 1);
    vec3 pattern = texture(_ProjectorTexture, seen.xy / seen.w * 0.5 + 0.5).rgb;
    return all(lessThan(abs(seen.xyz), seen.www)) ? pattern : vec3(0);
}
