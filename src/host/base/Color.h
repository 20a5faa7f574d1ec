// A colour: red, green, blue and alpha, each from 0 to 1. Light that is brighter than a screen can show lies above 1.
//
//     Host::Color amber(1, 0.75f, 0);                 // opaque
//     m_lamp.color = Lerp(amber, Host::Color(), t);   // fades to transparent black
//
// Colours are sRGB unless their owner says that they are linear.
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

    /// Reads a colour from "#F2D0B0" or "#F2D0B080". Returns nothing for any other text.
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
    /// Multiplies all four channels, alpha too.
    friend constexpr Color operator*(const Color& x, float factor) {
        return {x.r * factor, x.g * factor, x.b * factor, x.a * factor};
    }
    friend constexpr Color operator*(float factor, const Color& x) { return x * factor; }

    float r = 0;
    float g = 0;
    float b = 0;
    float a = 0;
};

/// Blends from one colour to the other, with `t` limited to the range from 0 to 1.
Color Lerp(const Color& from, const Color& to, float t);

/// Converts between sRGB and linear light. Alpha stays the same.
Color ToLinear(const Color& srgb);
Color ToSrgb(const Color& linear);

/// Converts to and from hue, saturation and value, each from 0 to 1. Hue is a circle: 1 is red again.
glm::vec3 ToHsv(const Color& color);
Color FromHsv(float hue, float saturation, float value);

/// Converts to and from four bytes in one number, with red in the lowest and alpha in the highest. Channels are limited
/// to the range from 0 to 1.
std::uint32_t ToBytes(const Color& color);
Color FromBytes(std::uint32_t bytes);

}  // namespace Host
