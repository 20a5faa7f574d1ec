// What lies over the whole screen: fades, vignettes, an overlay. Volumes say how much of each, see ScreenVolume.h.
#pragma once

#include "host/base/Color.h"
#include "host/base/Math.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"
#include "host/picture/materials/Texture.h"

#include <glm/vec2.hpp>

#include <tuple>

namespace Host {

class Transform;

/// One value of an effect. It counts only once it is overridden:
///
///     vignette->intensity.Override(0.5f);
template <class T>
struct EffectValue {
    HOST_TYPE(EffectValue, void, HOST_FIELD(value), HOST_FIELD(isOverridden))

    EffectValue(T initial = {}) : value(std::move(initial)) {}

    void Override(T newValue) {
        value = std::move(newValue);
        isOverridden = true;
    }

    T value;
    bool isOverridden = false;
};

/// A number that is held within limits.
struct LimitedValue : EffectValue<float> {
    HOST_TYPE(LimitedValue, EffectValue<float>)

    LimitedValue(float initial = 0, float low = 0, float high = 1) : EffectValue(initial), m_low(low), m_high(high) {}

    void Override(float newValue) { EffectValue::Override(Clamp(newValue, m_low, m_high)); }

    /// As it counts, whatever content or a clip has written.
    EffectValue<float> Held() const {
        EffectValue<float> held = *this;
        held.value = Clamp(value, m_low, m_high);
        return held;
    }

private:
    float m_low;
    float m_high;
};

struct ScreenEffect {
    HOST_TYPE(ScreenEffect, void)
    virtual ~ScreenEffect() = default;

    /// One that says nothing yet, and back to that.
    virtual std::unique_ptr<ScreenEffect> Fresh() const = 0;
    virtual void Reset() = 0;

    /// Moves each value towards that of the other, which is of the same class, where that one is overridden. What
    /// cannot be mixed is taken over at any weight above 0.
    virtual void MixIn(const ScreenEffect& other, float weight) = 0;
};

/// Mixes what `Self::Values` lists.
template <class Self>
struct MixedEffect : ScreenEffect {
    std::unique_ptr<ScreenEffect> Fresh() const override { return std::make_unique<Self>(); }
    void Reset() override { static_cast<Self&>(*this) = Self(); }

    void MixIn(const ScreenEffect& other, float weight) override {
        const auto mixAll = [&](auto&... values) {
            std::apply([&](auto&... others) { (Mix(values, others, weight), ...); },
                       static_cast<Self&>(const_cast<ScreenEffect&>(other)).Values());
        };
        std::apply(mixAll, static_cast<Self&>(*this).Values());
    }

private:
    template <class T>
    static constexpr bool IsMixed =
        std::is_same_v<T, float> || std::is_same_v<T, Color> || std::is_same_v<T, glm::vec2>;

    template <class T>
    static void Mix(EffectValue<T>& value, const EffectValue<T>& other, float weight) {
        if (!other.isOverridden) {
            return;
        }
        if constexpr (IsMixed<T>) {
            value.value = Lerp(value.value, other.value, weight);
        } else if (weight > 0) {
            value.value = other.value;
        }
    }
    static void Mix(LimitedValue& value, const LimitedValue& other, float weight) {
        Mix<float>(value, other.Held(), weight);
    }
};

// All colours here are linear, as the final pass takes them.

/// One colour over everything.
struct ColorFade : MixedEffect<ColorFade> {
    HOST_TYPE(ColorFade, ScreenEffect, HOST_FIELD(color))
    auto Values() { return std::tie(color); }

    EffectValue<Color> color;
};

/// The texture's red says where the colour covers more.
struct ColorFadeBlink : MixedEffect<ColorFadeBlink> {
    HOST_TYPE(ColorFadeBlink, ScreenEffect, HOST_FIELD(color), HOST_FIELD(texture))
    auto Values() { return std::tie(color, texture); }

    EffectValue<Color> color;
    EffectValue<Ref<Texture>> texture;
};

struct ColorAutoFadeBlink : MixedEffect<ColorAutoFadeBlink> {
    HOST_TYPE(ColorAutoFadeBlink, ScreenEffect, HOST_FIELD(color), HOST_FIELD(texture))
    auto Values() { return std::tie(color, texture); }

    EffectValue<Color> color;
    EffectValue<Ref<Texture>> texture;
};

/// How strongly the objects on the layer "Overlay" lie over all others.
struct Overlay : MixedEffect<Overlay> {
    HOST_TYPE(Overlay, ScreenEffect, HOST_FIELD(intensity))
    auto Values() { return std::tie(intensity); }

    LimitedValue intensity;
};

struct Vignette : MixedEffect<Vignette> {
    /// Darkens towards the colour, or puts the colour in place of the image.
    HOST_INNER_ENUM(ColorModes, Default, Replace)

    HOST_TYPE(Vignette, ScreenEffect, HOST_FIELD(mode), HOST_FIELD(color), HOST_FIELD(center), HOST_FIELD(intensity),
              HOST_FIELD(smoothness), HOST_FIELD(rounded))
    auto Values() { return std::tie(mode, color, center, intensity, smoothness, rounded); }

    EffectValue<ColorModes> mode;
    EffectValue<Color> color{{0, 0, 0}};
    EffectValue<glm::vec2> center{{0.5f, 0.5f}};
    LimitedValue intensity;
    LimitedValue smoothness{0.2f, 0.01f};
    EffectValue<bool> rounded;
};

/// Shifts hue, saturation and value towards the edges.
struct VignetteHSV : MixedEffect<VignetteHSV> {
    HOST_TYPE(VignetteHSV, ScreenEffect, HOST_FIELD(center), HOST_FIELD(intensity), HOST_FIELD(smoothness),
              HOST_FIELD(rounded), HOST_FIELD(shiftHue), HOST_FIELD(shiftSaturation), HOST_FIELD(shiftValue))
    auto Values() { return std::tie(center, intensity, smoothness, rounded, shiftHue, shiftSaturation, shiftValue); }

    EffectValue<glm::vec2> center{{0.5f, 0.5f}};
    LimitedValue intensity;
    LimitedValue smoothness{0.2f, 0.01f};
    EffectValue<bool> rounded;
    EffectValue<float> shiftHue;
    EffectValue<float> shiftSaturation;
    EffectValue<float> shiftValue;
};

/// What the lens makes of the sun. Not a volume's affair: there is one for all cameras.
struct ScreenLensFlare {
    static ScreenLensFlare& Current();

    float radius = 0;
    Color color;
    Ref<Transform> transform;  // of the sun; empty for no flare
};

}  // namespace Host
