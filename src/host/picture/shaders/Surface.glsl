// Solid things in the light of their surroundings.
//# queue 2000
#include "Look.glsl"

uniform vec4 AmbientSky;  // linear, all three
uniform vec4 AmbientEquator;
uniform vec4 AmbientGround;
uniform vec4 _AppEmbientColor;  // linear

uniform float LightCount;
uniform vec4 LightPlaces[8];  // a sun's direction with w = 0, a lamp's position with its range
uniform vec4 LightColors[8];  // linear

#ifdef VERTEX
void main() {
    PlaceLook();
}
#else

vec3 Ambient(vec3 normal) {
    vec3 far = normal.y > 0 ? AmbientSky.rgb : AmbientGround.rgb;
    return mix(AmbientEquator.rgb, far, abs(normal.y)) + _AppEmbientColor.rgb;
}

vec3 LightFrom(vec4 place, vec3 normal) {
    if (place.w == 0) {
        return vec3(max(dot(normal, -place.xyz), 0));
    }
    vec3 way = place.xyz - WorldAt;
    float nearness = clamp(1 - dot(way, way) / (place.w * place.w), 0, 1);
    return vec3(max(dot(normal, normalize(way)), 0) * nearness * nearness);
}

void main() {
    vec3 normal = normalize(gl_FrontFacing ? NormalAt : -NormalAt);
    vec3 light = Ambient(normal);
    for (int i = 0; i < int(LightCount); ++i) {
        light += LightFrom(LightPlaces[i], normal) * LightColors[i].rgb;
    }
    Pixel = Look(BaseColor(), light);
}
#endif
