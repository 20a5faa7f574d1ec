/*
 * Tweens a rate towards 1 and shows each value as a blend of two height fog settings on a
 * background scene. Each completed scene load looks for that scene by name, and `Show` does
 * nothing until one is found.
 */
#include "game/stealth_npc/stealth/stages/tutorial/St00FogController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/SceneDescriptorBackground.h"
#include "host/tweens/Tween.h"

namespace Fennic::Solvane::Stealth {

using Velin::VelinManager;

void St00FogController::Play() {
    Host::Tween::To([this] { return m_rate; }, [this](float rate) { Show(rate); }, 1, m_duration)
        .Ease(m_ease)
        .LinkTo(this);
}

void St00FogController::OnCreated() {
    VelinManager::Scenes()->OnSceneLoadCompletedAsObservable().Subscribe([this] { FindBackground(); }).AddTo(this);
}

void St00FogController::FindBackground() {
    const auto scene = VelinManager::Scenes()->GetManagedScene(m_targetBackground);
    // A load that does not yield the background leaves an earlier find in place.
    if (const auto background = scene ? scene->Descriptor().As<Velin::SceneDescriptorBackground>() : nullptr) {
        m_descripter = background;
    }
}

void St00FogController::Show(float rate) {
    // The rate is stored only when it is shown, so a fade without a background does not advance
    // it.
    if (m_descripter) {
        m_rate = rate;
        Graphics::HightFogSetting blend;
        blend.BlendFrom(m_startHeightFogSetting, m_hightFogSetting, rate);
        m_descripter->UpdateHeightFog(blend);
        m_descripter->ApplySceneRenderSettings();
    }
}

}  // namespace Fennic::Solvane::Stealth
