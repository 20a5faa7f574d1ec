// Gives the shared materials of the pattern game's panel the colours of a mood, and blends from one mood to another:
//
//     colors->ChangeState(State::Error, 1);           // within a second
//
// The materials are written after the frame's animations, so an animator on the same object can fade them by the rates
// below. They get their original colours back when this component is destroyed.
#pragma once

#include "game/minigames/pattern/views/SubQuest001BackPanelColorSetting.h"
#include "host/objects/Component.h"

#include <array>

namespace Fennic::Solvane::SubQuest {

class SubQuest001BackPanelColorController final : public Host::Component {
    HOST_TYPE(SubQuest001BackPanelColorController, Host::Component, HOST_FIELD(m_baseIntensityRate),
              HOST_FIELD(m_colorSetting), HOST_FIELD(m_windowBackMaterialAlphaRate),
              HOST_FIELD(m_windowBackMaterialIntensityRate), HOST_FIELD(m_windowDecorationMaterialAlphaRate),
              HOST_FIELD(m_windowDecorationMaterialIntensityRate), HOST_FIELD(m_miniWindowTextMaterialAlphaRate),
              HOST_FIELD(m_miniWindowTextMaterialIntensityRate), HOST_FIELD(m_panelBackMaterialAlphaRate),
              HOST_FIELD(m_panelBackMaterialIntensityRate), HOST_FIELD(m_decorationMaterialAlphaRate),
              HOST_FIELD(m_decorationMaterialIntensityRate), HOST_FIELD(m_panelWaveMaterialAlphaRate),
              HOST_FIELD(m_panelWaveMaterialIntensityRate), HOST_FIELD(m_panelIndicatorMaterialAlphaRate),
              HOST_FIELD(m_panelIndicatorMaterialIntensityRate), HOST_FIELD(m_hanchoMaterialAlphaRate),
              HOST_FIELD(m_hanchoMaterialIntensityRate), HOST_FIELD(m_animating), HOST_OPERATION(ChangeStateInstant))

public:
    using State = SubQuest001BackPanelColorSetting::State;

    void ChangeStateInstant(State state);

    /// Blends to the colours of `state` within `time` seconds. A blend that is still running jumps to its end first.
    /// The first mood is set without a blend.
    void ChangeState(State state, float time);

protected:
    void OnCreated() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    /// A material with the current values of its two rates.
    struct Layer {
        SubQuest001BackPanelColorSetting::MaterialProp& material;
        float alphaRate;
        float intensityRate;
    };
    std::array<Layer, 8> Layers() const;

    Host::Ref<SubQuest001BackPanelColorSetting> m_colorSetting;
    bool m_animating = true;        // while false, the materials keep their colours and a blend pauses
    float m_baseIntensityRate = 1;  // a factor on all intensities

    // For each material: its alpha, and a factor on its red, green and blue.
    float m_windowBackMaterialAlphaRate = 1;
    float m_windowBackMaterialIntensityRate = 1;
    float m_windowDecorationMaterialAlphaRate = 1;
    float m_windowDecorationMaterialIntensityRate = 1;
    float m_miniWindowTextMaterialAlphaRate = 1;
    float m_miniWindowTextMaterialIntensityRate = 1;
    float m_panelBackMaterialAlphaRate = 1;
    float m_panelBackMaterialIntensityRate = 1;
    float m_decorationMaterialAlphaRate = 1;
    float m_decorationMaterialIntensityRate = 1;
    float m_panelWaveMaterialAlphaRate = 1;
    float m_panelWaveMaterialIntensityRate = 1;
    float m_panelIndicatorMaterialAlphaRate = 1;
    float m_panelIndicatorMaterialIntensityRate = 1;
    float m_hanchoMaterialAlphaRate = 1;
    float m_hanchoMaterialIntensityRate = 1;

    State m_currentState = State::None;
    State m_requestedState = State::None;  // the mood at the end of the blend; `None` if none is running
    float m_timer = 0;                     // seconds since the blend began
    float m_timerMax = 0;
};

}  // namespace Fennic::Solvane::SubQuest
