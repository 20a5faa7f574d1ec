/*
 * Blends the effects of the volumes into one set, then translates that set into keywords and
 * values on a material. Mix has to run first, because SetUpFinalPass reads only its mixed result,
 * apart from the lens flare, which comes from one object shared by the whole program. All keywords
 * are switched off before the helpers run, so most helpers only ever switch theirs on.
 */
#include "host/picture/FinalPass.h"

#include "host/base/Scratch.h"
#include "host/objects/Transform.h"
#include "host/picture/Camera.h"
#include "host/picture/ScreenVolume.h"
#include "host/picture/materials/Material.h"

namespace Host {
namespace {

// Serves both to clear the material and to decide whether the pass is needed. A keyword missing
// here would stay on for the next camera and would not count in the result.
constexpr const char* Keywords[] = {
    "_VIGNETTE",   "_VIGNETTE_COLOR_REPLACE", "_VIGNETTE_COLOR_MODE_HSV_SHIFT", "_SCREEN_LENS_FLARE",
    "_COLOR_FADE", "_COLOR_FADE_BLINK",       "_COLOR_AUTO_FADE_BLINK",
};

/// Centre, strength and softness, as both kinds of vignette pack them. The centre moves with what lies ahead of an eye.
template <class Effect>
glm::vec4 ShapeOf(const Effect& effect, const Camera& camera) {
    // With a view centre of 0.6 instead of 0.5, a vignette centred at 0.5 moves to 0.6. An
    // intensity of 0.4 is packed as 1.2.
    return {effect.center.value + (camera.ViewCentre() - 0.5f), effect.intensity.value * 3,
            effect.smoothness.value * 5};
}

/// How much the width of the picture counts: a rounded vignette is a circle.
template <class Effect>
float WidthOf(const Effect& effect, const Camera& camera) {
    return effect.rounded.value ? camera.ViewAspect() : 1;
}

void SetUpVignette(Material& final, const Vignette& vignette, const Camera& camera) {
    const Color& color = vignette.color.value;
    final.SetVector("_Vignette_Params1", {color.r, color.g, color.b, WidthOf(vignette, camera)});
    final.SetVector("_Vignette_Params2", ShapeOf(vignette, camera));
    final.SetKeyword("_VIGNETTE", vignette.intensity.value > 0);
    final.SetKeyword("_VIGNETTE_COLOR_REPLACE", vignette.mode.value == Vignette::ColorModes::Replace);
}

void SetUpVignetteHSV(Material& final, const VignetteHSV& vignette, const Camera& camera) {
    if (vignette.intensity.value > 0) {
        final.SetVector("_VignetteHSV_Params1", {1, 1, 1, WidthOf(vignette, camera)});
        final.SetVector("_VignetteHSV_Params2", ShapeOf(vignette, camera));
        final.SetVector("_VignetteHSV_Params3",
                        {vignette.shiftHue.value, vignette.shiftSaturation.value, vignette.shiftValue.value, 0});
        final.SetKeyword("_VIGNETTE_COLOR_MODE_HSV_SHIFT", true);
    }
}

void SetUpLensFlare(Material& final, const ScreenLensFlare& flare, const Camera& camera) {
    // Without a transform nothing is written, and the keyword stays off.
    if (flare.transform) {
        const glm::vec3 place = camera.ToViewport(flare.transform->Position());
        final.SetKeyword("_SCREEN_LENS_FLARE", true);
        final.SetVector("_ScreenLensFlareParam", {place.x, place.y, flare.radius, 0});
        final.SetVector("_ScreenLensFlareCentre", {camera.ViewCentre(), 0, 0});
        // A negative depth multiplies the colour by 0, while the keyword stays on.
        final.SetColor("_ScreenLensFlareColor", flare.color * (place.z < 0 ? 0.0f : 1.0f));
    }
}

// With an alpha of 0 the keyword stays off and the material keeps its previous colour.
void SetUpFade(Material& final, const Color& color, const char* keyword, const char* colorName) {
    if (color.a > 0) {
        final.SetKeyword(keyword, true);
        final.SetColor(colorName, color);
    }
}

template <class Blink>
void SetUpBlink(Material& final, const Blink& blink, const char* keyword, const char* colorName,
                const char* textureName) {
    SetUpFade(final, blink.color.value, keyword, colorName);
    if (blink.color.value.a > 0) {
        final.SetTexture(textureName, blink.texture.value);
    }
}

}  // namespace

ScreenLensFlare& ScreenLensFlare::Current() {
    static ScreenLensFlare flare;
    return flare;
}

void MixedEffects::Mix(std::span<ScreenVolume* const> volumes) {
    for (const auto& [type, effect] : m_effects) {
        // Resetting instead of clearing keeps the effect objects for the next mix, and stops
        // values of a volume that has gone from lingering.
        effect->Reset();
    }
    ScratchList<const ScreenVolume*> waiting;
    waiting.assign(volumes.begin(), volumes.end());
    while (!waiting.empty()) {
        // Priorities 1, 0, 1 are mixed as second, first, third, since erasing keeps the order of
        // the rest.
        const auto next = std::ranges::min_element(waiting, {}, &ScreenVolume::Priority);  // the first of equals
        Mix(**next);
        waiting.erase(next);
    }
}

void MixedEffects::Mix(const ScreenVolume& volume) {
    for (const auto& effect : volume.Effects()) {
        if (effect && volume.Weight() > 0) {
            const ScreenEffect& given = *effect;
            // The key is the effect's actual type, which the cast in Get relies on. A new type
            // starts as a null entry and is filled at once.
            auto& mixed = m_effects[typeid(given)];
            if (!mixed) {
                mixed = given.Fresh();
            }
            mixed->MixIn(given, volume.Weight());
        }
    }
}

bool SetUpFinalPass(Material& final, const MixedEffects& effects, const Camera& camera) {
    for (const char* const keyword : Keywords) {
        final.SetKeyword(keyword, false);
    }
    SetUpVignette(final, effects.Get<Vignette>(), camera);
    SetUpVignetteHSV(final, effects.Get<VignetteHSV>(), camera);
    SetUpLensFlare(final, ScreenLensFlare::Current(), camera);
    SetUpFade(final, effects.Get<ColorFade>().color.value, "_COLOR_FADE", "_ColorFadeColor");
    SetUpBlink(final, effects.Get<ColorFadeBlink>(), "_COLOR_FADE_BLINK", "_ColorFadeBlinkColor",
               "_ColorFadeBlink_Texture");
    SetUpBlink(final, effects.Get<ColorAutoFadeBlink>(), "_COLOR_AUTO_FADE_BLINK", "_ColorAutoFadeBlinkColor",
               "_ColorAutoFadeBlink_Texture");
    const float overlay = effects.Get<Overlay>().intensity.value;
    final.SetFloat("_OverlayIntensity", overlay);
    // The overlay has no keyword, so its intensity is tested separately.
    return overlay > 0 ||
           std::ranges::any_of(Keywords, [&](const char* keyword) { return final.IsKeywordOn(keyword); });
}

}  // namespace Host
