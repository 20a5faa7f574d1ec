/*
 * Mixes the colours of two moods and writes them to a material, whose own colours are kept for the
 * time in between. `UpdateColor` gets both values from `ColorProperty`, which looks up each mood
 * with `Of`. The count of pushes decides who saves and who restores, so each user must push before
 * its first update and pop once at its end.
 */
#include "game/minigames/pattern/views/SubQuest001BackPanelColorSetting.h"

#include "host/picture/materials/Material.h"

namespace Fennic::Solvane::SubQuest {

using Setting = SubQuest001BackPanelColorSetting;

const Setting::ColorSet& Setting::ColorProperty::Of(State state) const {
    switch (state) {
        case State::Warning:
            return WarningColor;
        case State::Error:
            return ErrorColor;
        case State::GameStart:
            return GameStartColor;
        // `None` must land here too, because the controller passes it as the second mood while no
        // blend runs.
        default:
            return SafeColor;
    }
}

Host::Color Setting::ColorProperty::CalculateBaseColor(State a, State b, float rate, float alphaRate,
                                                       float intensityRate) const {
    // The alpha is set last, so it replaces the mixed one and isn't scaled by the intensity. A red
    // of 0.2 and 0.8 at rate 0.5 with intensity 2 gives 1, and an `alphaRate` of 0.3 gives an
    // alpha of exactly 0.3.
    return (Lerp(Of(a).BaseColor, Of(b).BaseColor, rate) * intensityRate).WithAlpha(alphaRate);
}

Host::Color Setting::ColorProperty::CalculateEmissonColor(State a, State b, float rate, float alphaRate,
                                                          float intensityRate) const {
    return (Lerp(Of(a).EmissionColor, Of(b).EmissionColor, rate) * intensityRate).WithAlpha(alphaRate);
}

void Setting::MaterialProp::PushColor() {
    // A later push must not save again: by then the material may already show a mood's colours,
    // and these would be restored as its own.
    if (Material && m_pushes++ == 0) {
        m_defaultBaseColor = Material->GetColor(BaseColorName);
        m_defaultEmissionColor = Material->GetColor(EmissionColorName);
    }
}

void Setting::MaterialProp::PopColor() {
    // The check for a positive count ignores a pop without a push. After two pushes the first pop
    // leaves 1 and changes nothing, and the second reaches 0 and restores.
    if (Material && m_pushes > 0 && --m_pushes == 0) {
        Material->SetColor(BaseColorName, m_defaultBaseColor);
        Material->SetColor(EmissionColorName, m_defaultEmissionColor);
    }
}

void Setting::MaterialProp::UpdateColor(State a, State b, float rate, float alphaRate, float intensityRate) const {
    if (Material) {
        Material->SetColor(BaseColorName, Color.CalculateBaseColor(a, b, rate, alphaRate, intensityRate));
        Material->SetColor(EmissionColorName, Color.CalculateEmissonColor(a, b, rate, alphaRate, intensityRate));
    }
}

}  // namespace Fennic::Solvane::SubQuest
