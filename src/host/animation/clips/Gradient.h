// A colour over time, interpolated between authored keys. Colour and alpha have separate keys:
//
//     Host::Gradient glow({{0, red}, {1, yellow}}, {{0, 1}, {1, 0}});
//     line.SetColor(glow.Evaluate(0.5f));             // orange, half transparent
//
// A plain value that is safe to copy and to evaluate on any thread. CurveJson.h shows how content writes it.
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
        Color color;  // its alpha is ignored
        bool operator==(const ColorKey&) const = default;
    };
    struct AlphaKey {
        HOST_TYPE(AlphaKey, void, HOST_FIELD(time), HOST_FIELD(alpha))
        float time = 0;
        float alpha = 1;
        bool operator==(const AlphaKey&) const = default;
    };

    /// A gradient without keys is opaque white.
    Gradient() = default;
    Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas) {
        SetKeys(std::move(colors), std::move(alphas));
    }

    /// Returns the colour at `time`: linear between keys, constant before the first and after the last. Key times are
    /// not limited to 0 to 1.
    Color Evaluate(float time) const;

    /// Replaces all keys and sorts them by time. Keys with equal times keep their order. Without colour keys the
    /// gradient is white, without alpha keys it is opaque.
    void SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

    /// The same as `SetKeys`, but reuses the memory of the old keys. For gradients that change in every frame.
    void RewriteKeys(std::span<const ColorKey> colors, std::span<const AlphaKey> alphas);

    bool operator==(const Gradient&) const = default;

private:
    std::vector<ColorKey> m_colors;
    std::vector<AlphaKey> m_alphas;
};

}  // namespace Host
