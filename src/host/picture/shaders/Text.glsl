// Texts: their texture says how much of a pixel a character covers. Its four channels are sheets side by side, and
// texture coordinates count on from one to the next.
//# two-sided
#include "Look.glsl"

#ifdef VERTEX

flat out float Thinness;

void main() {
    PlaceLook();
    // Where light is mixed, dark strokes lose more of their width than bright ones.
    Thinness = mix(0.6, 1.0, sqrt(dot(ColorAt.rgb, vec3(0.2, 0.7, 0.1))));
}

#else

flat in float Thinness;

/// Stays sharp when seen from so near that one pixel of the texture fills several of the picture.
float Coverage() {
    int sheet = clamp(int(TexCoordAt.x), 0, 3);  // the last one ends at 4
    float covered = texture(_MainTex, TexCoordAt, -0.5)[sheet];
    vec2 step = fwidth(TexCoordAt) * vec2(textureSize(_MainTex, 0));
    float blur = clamp(max(step.x, step.y), 0.1, 1.0);
    return pow(clamp((covered - 0.5) / blur + 0.5, 0.0, 1.0), Thinness);
}

void main() {
    float isReadable = gl_FrontFacing ? 1 : 0;  // from behind, letters would be mirrored
    Pixel = vec4(GivenOff(ColorAt.rgb), OpacityOfPicture(ColorAt.a * Coverage() * isReadable));
}
#endif
