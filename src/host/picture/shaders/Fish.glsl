// The members of a flock. They swim along z with a sway of their tails, and are lighter above than below.
//# queue 2000
#include "Look.glsl"

uniform vec4 _OverrideColor;       //# Color #FFFFFF
uniform float _OverrideIntensity;  //# Range 0 1 0   how far that colour replaces their own
uniform float _SwayAmount;         //# Float 0.25    sideways, for each metre behind the mesh's origin
uniform float _SwaySpeed;          //# Float 9       in radians per second

#ifdef VERTEX

// Both may differ between instances.
layout(location = 10) in float _TimeOffset;  //# Float 0   from 0 to 1
layout(location = 11) in float _FishType;    //# Float 0   0 is the mesh as it is, 1 is taller, 2 is slimmer, and so round

void main() {
    PlaceLook();
    const float Heights[3] = float[](1.0, 1.7, 0.6);
    float height = Heights[int(_FishType) % 3];
    float swing = sin(Time * _SwaySpeed + _TimeOffset * 6.2831853 + Position.z * 20);
    float sway = swing * min(Position.z, 0.0) * _SwayAmount;
    WorldAt += mat3(Place) * vec3(sway, Position.y * (height - 1), 0);
    gl_Position = ViewProjection * vec4(WorldAt, 1);
}

#else

void main() {
    vec4 base = BaseColor();
    base.rgb = mix(base.rgb, ToLinear(_OverrideColor.rgb), clamp(_OverrideIntensity, 0.0, 1.0));
    Pixel = Look(base, vec3(0.7 + 0.3 * normalize(NormalAt).y));
}

#endif
