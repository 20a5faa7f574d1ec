// Tints the shared materials of the pattern game's panel in one mood, and blends from mood to mood:
//
//     colors->ChangeState(State::Error, 1);           // within a second
//
// It writes them after the frame's animations, so an animator on its object can fade them by the rates below. When it
// is destroyed, they get their authored colours back.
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

    /// Blends over `time` seconds. A blend that still runs jumps to its end first. The very first mood shows at once.
    void ChangeState(State state, float time);

protected:
    void OnCreated() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    /// A material with its two rates as they are now.
    struct Layer {
        SubQuest001BackPanelColorSetting::MaterialProp& material;
        float alphaRate;
        float intensityRate;
    };
    std::array<Layer, 8> Layers() const;

    Host::Ref<SubQuest001BackPanelColorSetting> m_colorSetting;
    bool m_animating = true;        // while false, the materials keep their colours and a blend stands still
    float m_baseIntensityRate = 1;  // a factor on all intensities

    // For each material its alpha, and a factor on its red, green and blue.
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
    State m_requestedState = State::None;  // the goal of the blend; `None` while none runs
    float m_timer = 0;                     // seconds into the blend
    float m_timerMax = 0;
};

}  // namespace Fennic::Solvane::SubQuest
