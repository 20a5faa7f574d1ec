// The light that falls on solid things: the part that Surface and Dissolve share.
#include "Look.glsl"

uniform vec4 _AppEmbientColor;  // linear
uniform float _AppAmbientIntensity;  //# Float 1   how much of the ambient light this material takes

optional bool _LIGHT_MAPPED;   // the ambient light comes from a light map
uniform sampler2D _LightMap;
uniform vec4 _LightMapPlace;  // scale and offset of the texture coordinates in it

optional vec4 _GlobalRimMulColor;

optional bool _ENABLE_GLOBAL_PROJECTION_LIGHT;
uniform sampler2D _ProjectionLightTex;
uniform vec4 _ProjectionLightBox;  // its lowest x and z, then 1 / its size along both
uniform float _ProjectionLightPower;

#ifndef VERTEX

vec3 Ambient(vec3 normal) {
    if (_LIGHT_MAPPED) {
        return texture(_LightMap, TexCoordAt * _LightMapPlace.xy + _LightMapPlace.zw).rgb + _AppEmbientColor.rgb;
    }
    vec3 far = normal.y > 0 ? AmbientSky.rgb : AmbientGround.rgb;
    return mix(AmbientEquator.rgb, far, abs(normal.y)) + _AppEmbientColor.rgb;
}

vec3 LightFrom(vec4 place, vec3 normal) {
    if (place.w == 0) {
        return vec3(max(dot(normal, -place.xyz), 0.0));
    }
    vec3 way = place.xyz - WorldAt;
    float nearness = clamp(1 - dot(way, way) / (place.w * place.w), 0.0, 1.0);
    return vec3(max(dot(normal, normalize(way)), 0.0) * nearness * nearness);
}

/// Light where a surface turns away from the eye. Floors, which do so everywhere in the distance, get none.
vec3 Rim(vec3 normal) {
    float turned = 1 - max(dot(normal, normalize(CameraPosition - WorldAt)), 0.0);
    return ToLinear(_GlobalRimMulColor.rgb) * turned * turned * (1 - abs(normal.y)) * 4;
}

/// A texture of light that falls straight down on a rectangle of the world.
vec3 LightFromAbove(vec3 normal) {
    vec2 coord = (WorldAt.xz - _ProjectionLightBox.xy) * _ProjectionLightBox.zw;
    vec4 light = texture(_ProjectionLightTex, coord);
    bool isInside = coord == clamp(coord, 0.0, 1.0);
    return isInside ? light.rgb * light.a * _ProjectionLightPower * max(normal.y, 0.0) : vec3(0);
}

vec3 FallingLight() {
    vec3 normal = normalize(gl_FrontFacing ? NormalAt : -NormalAt);
    vec3 light = Ambient(normal) * _AppAmbientIntensity;
    if (_GlobalRimMulColor.a > 0) {
        light += Rim(normal);
    }
    if (_ENABLE_GLOBAL_PROJECTION_LIGHT) {
        light += LightFromAbove(normal);
    }
    // Counting down keeps compilers from unrolling the loop, which would cost the time of eight lights for one.
    for (int i = int(LightCount) - 1; i >= 0; --i) {
        light += LightFrom(LightPlaces[i], normal) * LightColors[i].rgb;
    }
    return light;
}
#endif
