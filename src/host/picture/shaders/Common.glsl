// What every program begins with: its place in the scene and the way from vertices to pixels.
//
// Inputs with a leading underscore are the values and keywords of that name, which materials, overrides and globals
// write. An `optional` one is compiled as a constant while it has its default value (see GlShader.h). Light is linear
// here, while the colours of materials come as sRGB.

/// The same for all draws of a camera. SceneValues.h tells more.
layout(std140, binding = 0) uniform Scene {
    mat4 ViewProjection;
    vec3 CameraPosition;
    float Time;
    vec4 AmbientSky;
    vec4 AmbientEquator;
    vec4 AmbientGround;
    vec4 FogColor;
    vec4 FogParams;
    vec4 LightPlaces[8];
    vec4 LightColors[8];
    float LightCount;
    float ScreenAspect;
};

/// As near to the true curve as eight bits can tell, at a fraction of its cost. What lies above 1 is brightness, and
/// counts as it stands.
vec3 ToLinear(vec3 color) {
    vec3 shown = clamp(color, 0.0, 1.0);
    vec3 light = shown * (shown * (shown * 0.305306011 + 0.682171111) + 0.012522878);
    return light * max(color, 1.0);
}

vec3 ToSrgb(vec3 light) {
    vec3 shown = clamp(light, 0.0, 1.0);
    return mix(shown * 12.92, 1.055 * pow(shown, vec3(1 / 2.4)) - 0.055, greaterThan(shown, vec3(0.0031308)));
}

/// 0 at `low`, 1 at `high`, and in between in between.
float Across(float low, float high, float value) {
    return clamp((value - low) / max(high - low, 1e-6), 0.0, 1.0);
}

#ifdef VERTEX

layout(location = 0) in vec3 Position;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec2 TexCoord;
layout(location = 3) in vec4 VertexColor;
layout(location = 4) in mat4 Place;  // of this instance

out vec3 WorldAt;
out vec3 NormalAt;
out vec2 TexCoordAt;
out vec4 ColorAt;

/// Returns the vertex's normal in the world. It is 0 where a place without any depth leaves no side that could face there.
vec3 PlacedNormal() {
    mat3 place = mat3(Place);
    mat3 sides = mat3(cross(place[1], place[2]), cross(place[2], place[0]), cross(place[0], place[1]));
    vec3 normal = sides * Normal * (dot(sides[0], place[0]) < 0 ? -1 : 1);  // mirrored ones would point inwards
    float size = length(normal);
    return size > 0 ? normal / size : vec3(0);
}

/// `growth` in metres, outwards.
void PlaceVertex(float growth) {
    NormalAt = PlacedNormal();
    WorldAt = (Place * vec4(Position, 1)).xyz + NormalAt * growth;
    TexCoordAt = TexCoord;
    ColorAt = vec4(ToLinear(VertexColor.rgb), VertexColor.a);
    gl_Position = ViewProjection * vec4(WorldAt, 1);
}

/// For a quad over the whole screen.
void PlaceOnScreen() {
    TexCoordAt = TexCoord;
    ColorAt = vec4(ToLinear(VertexColor.rgb), VertexColor.a);
    gl_Position = vec4(Position.xy, 0, 1);
}

#else

in vec3 WorldAt;
in vec3 NormalAt;
in vec2 TexCoordAt;
in vec4 ColorAt;

out vec4 Pixel;

#endif
