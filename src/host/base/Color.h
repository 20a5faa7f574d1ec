// A colour: red, green, blue and alpha, each 0 to 1 for what a screen can show; brighter ones may lie above.
//
//     Host::Color amber(1, 0.75f, 0);                 // opaque
//     m_lamp.color = Lerp(amber, Host::Color(), t);   // fades to transparent black
//
// Colours are meant as sRGB unless their owner says that they are linear.
#pragma once

#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <optional>
#include <string_view>

namespace Host {

struct Color {
    /// Transparent black.
    constexpr Color() = default;
    constexpr Color(float red, float green, float blue, float alpha = 1) : r(red), g(green), b(blue), a(alpha) {}
    constexpr explicit Color(const glm::vec4& v) : r(v.x), g(v.y), b(v.z), a(v.w) {}
    constexpr explicit operator glm::vec4() const { return {r, g, b, a}; }

    /// From "#F2D0B0" or "#F2D0B080"; nothing when the text is neither.
    static std::optional<Color> FromText(std::string_view text);

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    friend constexpr bool operator==(const Color&, const Color&) = default;
    friend constexpr Color operator+(const Color& x, const Color& y) {
        return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a};
    }
    friend constexpr Color operator-(const Color& x, const Color& y) {
        return {x.r - y.r, x.g - y.g, x.b - y.b, x.a - y.a};
    }
    friend constexpr Color operator*(const Color& x, const Color& y) {
        return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
    }
    /// All four channels.
    friend constexpr Color operator*(const Color& x, float factor) {
        return {x.r * factor, x.g * factor, x.b * factor, x.a * factor};
    }
    friend constexpr Color operator*(float factor, const Color& x) { return x * factor; }

    float r = 0;
    float g = 0;
    float b = 0;
    float a = 0;
};

/// Between the two; `t` is held within 0 to 1.
Color Lerp(const Color& from, const Color& to, float t);

/// From what screens and painters mean to amounts of light, and back. Alpha stays.
Color ToLinear(const Color& srgb);
Color ToSrgb(const Color& linear);

/// Hue, saturation and value, each 0 to 1. Hue counts round: 1 is red again.
glm::vec3 ToHsv(const Color& color);
Color FromHsv(float hue, float saturation, float value);

/// Four bytes in one number, red lowest and alpha on top. Channels are held within 0 to 1.
std::uint32_t ToBytes(const Color& color);
Color FromBytes(std::uint32_t bytes);

}  // namespace Host
