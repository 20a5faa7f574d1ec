// Texts: their texture says how much of a pixel a character covers. Its four channels are sheets side by side, and
// texture coordinates count on from one to the next.
//# two-sided
#include "Look.glsl"

#ifdef VERTEX
void main() {
    PlaceLook();
}
#else

/// Stays sharp when seen from so near that one pixel of the texture fills several of the picture.
float Coverage() {
    float covered = texture(_MainTex, TexCoordAt, -0.5)[int(TexCoordAt.x)];
    vec2 step = fwidth(TexCoordAt) * vec2(textureSize(_MainTex, 0));
    float blur = clamp(max(step.x, step.y), 0.1, 1);
    return clamp((covered - 0.5) / blur + 0.5, 0, 1);
}

void main() {
    Pixel = vec4(GivenOff(ColorAt.rgb), OpacityOf(ColorAt.a * Coverage()));
}
#endif
