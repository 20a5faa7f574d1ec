/*
 * Stores one mood, or two moods and a timer while a blend runs, and writes the resulting colours
 * to the shared materials late in the frame. The calls that change the mood touch only these
 * fields, and `OnLateFrame` does the painting. `OnCreated` saves the materials' own colours before
 * the first painting and `OnDestroyed` gives them back, so the two must stay paired.
 */
#include "game/minigames/pattern/views/SubQuest001BackPanelColorController.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"

namespace Fennic::Solvane::SubQuest {

auto SubQuest001BackPanelColorController::Layers() const -> std::array<Layer, 8> {
    SubQuest001BackPanelColorSetting& setting = *m_colorSetting;
    // The rates are copied, so the array must be built anew each frame to follow the animator,
    // while `material` refers into the shared setting itself.
    return {{
        {setting.WindowBackMaterial, m_windowBackMaterialAlphaRate, m_windowBackMaterialIntensityRate},
        {setting.WindowDecorationMaterial, m_windowDecorationMaterialAlphaRate,
         m_windowDecorationMaterialIntensityRate},
        {setting.WindowTextMaterial, m_miniWindowTextMaterialAlphaRate, m_miniWindowTextMaterialIntensityRate},
        {setting.PanelBackMaterial, m_panelBackMaterialAlphaRate, m_panelBackMaterialIntensityRate},
        {setting.DecorationMaterial, m_decorationMaterialAlphaRate, m_decorationMaterialIntensityRate},
        {setting.PanelWaveMaterial, m_panelWaveMaterialAlphaRate, m_panelWaveMaterialIntensityRate},
        {setting.PanelIndicatorMaterial, m_panelIndicatorMaterialAlphaRate, m_panelIndicatorMaterialIntensityRate},
        {setting.HanchoMaterial, m_hanchoMaterialAlphaRate, m_hanchoMaterialIntensityRate},
    }};
}

void SubQuest001BackPanelColorController::OnCreated() {
    for (const Layer& layer : Layers()) {
        layer.material.PushColor();
    }
}

void SubQuest001BackPanelColorController::OnDestroyed() {
    // `Layers` dereferences the setting.
    if (!m_colorSetting) {
        return;
    }
    for (const Layer& layer : Layers()) {
        layer.material.PopColor();
    }
}

void SubQuest001BackPanelColorController::ChangeStateInstant(State state) {
    m_currentState = state;
    // Clearing the requested mood also drops a blend that is still running.
    m_requestedState = State::None;
    m_timer = m_timerMax = 0;
}

void SubQuest001BackPanelColorController::ChangeState(State state, float time) {
    if (m_currentState == State::None) {
        ChangeStateInstant(state);
        return;
    }
    // Only two moods are stored, so a mix can't be the start of a new blend. If GameStart
    // interrupts a blend from Safe to Error halfway, the new blend starts from full Error.
    if (m_requestedState != State::None) {
        m_currentState = m_requestedState;
    }
    m_requestedState = state;
    m_timer = 0;
    m_timerMax = time;
}

void SubQuest001BackPanelColorController::OnLateFrame() {
    if (!m_animating) {
        return;
    }
    // Without a blend the requested mood is `None`, which has the colours of `Safe`, so the rate
    // must be 0 for the current mood to show. This relies on `InverseLerp` giving 0 for the empty
    // range from 0 to 0.
    const float rate = Host::InverseLerp(0, m_timerMax, m_timer);
    for (const Layer& layer : Layers()) {
        layer.material.UpdateColor(m_currentState, m_requestedState, rate, layer.alphaRate,
                                   layer.intensityRate * m_baseIntensityRate);
    }
    if (m_requestedState != State::None) {
        // The timer advances after the painting, so a blend starts at rate 0, and the finished
        // mood is painted in the next frame.
        m_timer += Host::Clock::FrameTime();
        if (m_timer > m_timerMax) {
            ChangeStateInstant(m_requestedState);
        }
    }
}

}  // namespace Fennic::Solvane::SubQuest
