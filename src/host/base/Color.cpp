/*
 * Converts colours between text, packed bytes, sRGB, linear light and HSV. The packed form has red
 * in its lowest byte, whereas the text form reads as a number with red in the highest, so the two
 * are not interchangeable.
 */
#include "host/base/Color.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Host {
namespace {

float ChannelToLinear(float c) {
    // Negative channels take the straight part of the curve, so pow gets no negative base.
    return c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f);
}

float ChannelToSrgb(float c) {
    return c <= 0.0031308f ? c * 12.92f : 1.055f * std::pow(c, 1 / 2.4f) - 0.055f;
}

std::uint32_t ToByte(float channel) {
    // Written so that a channel that is no number gives 0.
    return channel > 0 ? static_cast<std::uint32_t>(std::lround(std::min(channel, 1.0f) * 255)) : 0;
}

}  // namespace

std::optional<Color> Color::FromText(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) {
        return {};
    }
    std::uint32_t digits = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), digits, 16);
    // from_chars stops at the first character that is no hex digit, so the end must be checked
    // too: "#12G456" would otherwise pass as 0x12.
    if (error != std::errc() || end != text.data() + text.size()) {
        return {};
    }
    if (text.size() == 7) {
        // Six digits mean opaque: F2D0B0 becomes F2D0B0FF, and both forms share the shifts below.
        digits = digits << 8 | 0xFF;
    }
    const auto channel = [digits](int shift) { return static_cast<float>(digits >> shift & 0xFF) / 255; };
    return Color(channel(24), channel(16), channel(8), channel(0));
}

Color Lerp(const Color& from, const Color& to, float t) {
    return from + (to - from) * std::clamp(t, 0.0f, 1.0f);
}

Color ToLinear(const Color& srgb) {
    return {ChannelToLinear(srgb.r), ChannelToLinear(srgb.g), ChannelToLinear(srgb.b), srgb.a};
}

Color ToSrgb(const Color& linear) {
    return {ChannelToSrgb(linear.r), ChannelToSrgb(linear.g), ChannelToSrgb(linear.b), linear.a};
}

glm::vec3 ToHsv(const Color& color) {
    const float value = std::max({color.r, color.g, color.b});
    const float range = value - std::min({color.r, color.g, color.b});
    // Greys have no hue, and their range of 0 would be a divisor below.
    if (value <= 0 || range <= 0) {
        return {0, 0, value};
    }
    // Position on the hue circle in sixths, with red at 0, green at 2 and blue at 4. Between blue
    // and red it can be negative: (1, 0, 0.5) gives -0.5, which becomes 5.5.
    float sixth = 0;
    if (value == color.r) {
        sixth = (color.g - color.b) / range;
    } else if (value == color.g) {
        sixth = 2 + (color.b - color.r) / range;
    } else {
        sixth = 4 + (color.r - color.g) / range;
    }
    return {(sixth < 0 ? sixth + 6 : sixth) / 6, range / value, value};
}

Color FromHsv(float hue, float saturation, float value) {
    const auto channel = [&](float offset) {
        // The offsets turn one curve into three channels. At hue 0 the places are 5, 3 and 1,
        // which clamp to 0, 1 and 1: red keeps the full value, green and blue lose the saturated
        // part. Subtracting the floor wraps any hue, so -0.25 acts as 0.75.
        const float place = std::fmod((hue - std::floor(hue)) * 6 + offset, 6.0f);
        return value * (1 - saturation * std::clamp(std::min(place, 4 - place), 0.0f, 1.0f));
    };
    return {channel(5), channel(3), channel(1)};
}

std::uint32_t ToBytes(const Color& color) {
    return ToByte(color.r) | ToByte(color.g) << 8 | ToByte(color.b) << 16 | ToByte(color.a) << 24;
}

Color FromBytes(std::uint32_t bytes) {
    const auto channel = [bytes](int shift) { return static_cast<float>(bytes >> shift & 0xFF) / 255; };
    return {channel(0), channel(8), channel(16), channel(24)};
}

}  // namespace Host
