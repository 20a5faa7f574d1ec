// The effects that are applied to the whole image: fades, vignettes and an overlay. `ScreenVolume` sets their values.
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

/// One value of an effect. A volume changes it only if it is overridden:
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

/// An effect value that is limited to a range, by default 0 to 1.
struct LimitedValue : EffectValue<float> {
    HOST_TYPE(LimitedValue, EffectValue<float>)

    LimitedValue(float initial = 0, float low = 0, float high = 1) : EffectValue(initial), m_low(low), m_high(high) {}

    void Override(float newValue) { EffectValue::Override(Clamp(newValue, m_low, m_high)); }

    /// Returns the value limited to the range. Content and animations can write values outside of it.
    EffectValue<float> Held() const {
        EffectValue<float> held = *this;
        held.value = Clamp(value, m_low, m_high);
        return held;
    }

private:
    float m_low;
    float m_high;
};

/// The base class of all screen effects.
struct ScreenEffect {
    HOST_TYPE(ScreenEffect, void)
    virtual ~ScreenEffect() = default;

    /// Creates an effect of the same class that overrides nothing. `Reset` returns to that state.
    virtual std::unique_ptr<ScreenEffect> Fresh() const = 0;
    virtual void Reset() = 0;

    /// Blends each value towards that of `other` by `weight`, 0 to 1, if `other` overrides it. `other` must be of the
    /// same class. Values that cannot be blended, such as textures, are replaced at any weight above 0.
    virtual void MixIn(const ScreenEffect& other, float weight) = 0;
};

/// Implements `ScreenEffect` for the values that `Self::Values` lists.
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

// All colours of screen effects are linear.

/// Covers the image with a colour. Its alpha is the strength.
struct ColorFade : MixedEffect<ColorFade> {
    HOST_TYPE(ColorFade, ScreenEffect, HOST_FIELD(color))
    auto Values() { return std::tie(color); }

    EffectValue<Color> color;
};

/// Covers the image with a colour, more strongly where the red channel of the texture is higher.
struct ColorFadeBlink : MixedEffect<ColorFadeBlink> {
    HOST_TYPE(ColorFadeBlink, ScreenEffect, HOST_FIELD(color), HOST_FIELD(texture))
    auto Values() { return std::tie(color, texture); }

    EffectValue<Color> color;
    EffectValue<Ref<Texture>> texture;
};

/// A second, independent blink effect.
struct ColorAutoFadeBlink : MixedEffect<ColorAutoFadeBlink> {
    HOST_TYPE(ColorAutoFadeBlink, ScreenEffect, HOST_FIELD(color), HOST_FIELD(texture))
    auto Values() { return std::tie(color, texture); }

    EffectValue<Color> color;
    EffectValue<Ref<Texture>> texture;
};

/// The opacity with which objects on the layer "Overlay" are drawn over everything else.
struct Overlay : MixedEffect<Overlay> {
    HOST_TYPE(Overlay, ScreenEffect, HOST_FIELD(intensity))
    auto Values() { return std::tie(intensity); }

    LimitedValue intensity;
};

/// Changes the edges of the image. `center` is in viewport coordinates.
struct Vignette : MixedEffect<Vignette> {
    /// `Default` darkens the image towards the colour, `Replace` covers it with the colour.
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

/// A vignette that shifts hue, saturation and value towards the edges of the image.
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

/// The lens flare of the sun. It is not part of volumes: all cameras share this one.
struct ScreenLensFlare {
    static ScreenLensFlare& Current();

    float radius = 0;
    Color color;
    Ref<Transform> transform;  // the sun's transform; empty for no flare
};

}  // namespace Host
