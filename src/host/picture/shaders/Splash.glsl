// What the window shows before the first scene: a drop falls into still water, and its rings run out.
#include "Common.glsl"

uniform float _SplashTime;  // from 0 to 1
uniform float _SplashAspect;
uniform vec4 _SplashCentre;  // where the picture shows what is straight ahead, from 0 to 1

#ifdef VERTEX
void main() {
    PlaceOnScreen();
}
#else

const vec3 Water = vec3(0.004, 0.012, 0.022);
const vec3 Glow = vec3(0.35, 0.75, 0.8);

/// A ring that began at `start`, seen flat from above the water.
float Ring(float distance, float start) {
    float age = max(_SplashTime - start, 0.0);
    float width = 0.012 + age * 0.05;
    float along = (distance - age * 0.55) / width;
    return exp(-along * along) * max(0.0, 1 - age * 1.6) * step(start, _SplashTime);
}

void main() {
    vec2 place = (TexCoordAt - _SplashCentre.xy + vec2(0, 0.05)) * vec2(_SplashAspect, 2.4);
    float distance = length(place);
    float light = Ring(distance, 0.1) + 0.7 * Ring(distance, 0.22) + 0.5 * Ring(distance, 0.36);
    float drop = exp(-distance * distance * 900) * (1 - Across(0.05, 0.2, _SplashTime));
    float shown = 1 - Across(0.85, 1, _SplashTime);
    Pixel = vec4(ToSrgb((Water * (1.5 - TexCoordAt.y) + Glow * (light + drop)) * shown), 1);
}
#endif
