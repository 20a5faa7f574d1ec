// A colour that runs through authored keys. Colour and alpha have keys of their own:
//
//     Host::Gradient glow({{0, red}, {1, yellow}}, {{0, 1}, {1, 0}});
//     line.SetColor(glow.Evaluate(0.5f));             // orange, half seen through
//
// A plain value, like `Curve`. CurveJson.h shows how content writes both.
#pragma once

#include "host/base/Color.h"
#include "host/objects/types/Type.h"

#include <span>
#include <vector>

namespace Host {

class Gradient {
    HOST_TYPE(Gradient, void, HOST_FIELD(m_colors), HOST_FIELD(m_alphas))

public:
    struct ColorKey {
        HOST_TYPE(ColorKey, void, HOST_FIELD(time), HOST_FIELD(color))
        float time = 0;
        Color color;  // its alpha does not count
        bool operator==(const ColorKey&) const = default;
    };
    struct AlphaKey {
        HOST_TYPE(AlphaKey, void, HOST_FIELD(time), HOST_FIELD(alpha))
        float time = 0;
        float alpha = 1;
        bool operator==(const AlphaKey&) const = default;
    };

    /// Opaque white.
    Gradient() = default;
    Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas) {
        SetKeys(std::move(colors), std::move(alphas));
    }

    /// Straight between two keys, held before the first and after the last. Times may lie beyond 1.
    Color Evaluate(float time) const;

    std::span<const ColorKey> ColorKeys() const { return m_colors; }
    std::span<const AlphaKey> AlphaKeys() const { return m_alphas; }

    /// Sorts both by time; keys of one time stay in the given order. Without colours it is white, without alphas
    /// opaque.
    void SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

    /// The same in the memory of the old keys, for a gradient that changes in every frame.
    void RewriteKeys(std::span<const ColorKey> colors, std::span<const AlphaKey> alphas);

    bool operator==(const Gradient&) const = default;

private:
    std::vector<ColorKey> m_colors;
    std::vector<AlphaKey> m_alphas;
};

}  // namespace Host
