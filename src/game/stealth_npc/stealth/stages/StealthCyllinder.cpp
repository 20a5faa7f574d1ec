/*
 * Fades a cylinder's material in and out, and lets a touch button switch it. Each completed scene
 * load looks up the material and sets the default state; until one has been found, `Show` and
 * `Hide` return at once. Both build two tweens, for opacity and noise, and hand them to
 * `PlayFades`, which keeps one running sequence in `m_tween`. The button calls `ChangeState` after
 * a long hold, and reads the cylinder's state anew in each frame to choose its face.
 */
#include "game/stealth_npc/stealth/stages/StealthCyllinder.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/looks/EntityAddonRendererGeneral.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/wiring/BaseObjectReferenceResolver.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "game/stealth_npc/stealth/stages/StealthTimerEvent.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/tweens/Sequence.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Stealth {
namespace {

using MaterialRef = Host::Ref<Host::Material>;

const int UVNoiseParamId = Host::PropertyId("_UVNoiseParam");

// These check the material, which may be destroyed with its entity while a fade still runs.

void SetAlpha(const MaterialRef& material, float alpha) {
    if (material) {
        material->SetMainColor(material->MainColor().WithAlpha(alpha));
    }
}

void SetNoise(const MaterialRef& material, float noise) {
    if (material) {
        // The vector can only be set as a whole, so the other three parts are read and written
        // back: (1, 2, 0.3, 4) with a noise of 0.8 becomes (1, 2, 0.8, 4).
        const glm::vec4 param = material->GetVector(UVNoiseParamId);
        material->SetVector(UVNoiseParamId, {param.x, param.y, noise, param.w});
    }
}

}  // namespace

// ---- The cylinder ----

void StealthCyllinder::Show() {
    // The fades read their start values from the material, so without one nothing may happen,
    // neither sound nor timer.
    if (!m_material) {
        return;
    }
    const StealthCyllinderAnimationSettings& fades = *m_settings;
    m_isOn = true;
    PlayFades(FadeAlpha(1, fades.ShowAlphaSeconds, fades.ShowAlphaAnimationCurve, fades.ShowAlphaDelaySeconds),
              FadeNoise(fades.ShowingNoise, fades.ShowNoiseSeconds, fades.ShowNoiseAnimationCurve,
                        fades.ShowNoiseDelaySeconds));
    m_playSound->PlayListenable();
    // In toggle mode the player switches it off himself, so the timer stays out of it.
    if (m_operationMode == Mode::AutoMode && m_timerEvent) {
        m_timerEvent->Play();
    }
}

void StealthCyllinder::Hide() {
    if (!m_material) {
        return;
    }
    const StealthCyllinderAnimationSettings& fades = *m_settings;
    m_isOn = false;
    PlayFades(FadeAlpha(0, fades.HideAlphaSeconds, fades.HideAlphaAnimationCurve, fades.HideAlphaDelaySeconds),
              FadeNoise(fades.HidingNoise, fades.HideNoiseSeconds, fades.HideNoiseAnimationCurve,
                        fades.HideNoiseDelaySeconds));
    m_stopSound->PlaySound();
}

void StealthCyllinder::OnCreated() {
    // Subscribed for the life of the component, so a later load takes the material afresh.
    Velin::VelinManager::Scenes()->OnSceneLoadCompletedAsObservable().Subscribe([this] { TakeMaterial(); }).AddTo(this);
}

void StealthCyllinder::TakeMaterial() {
    const auto entity = m_resolver->GetEntity();
    const auto look = entity ? entity->GetAddon<Velin::EntityAddonRendererGeneral>() : nullptr;
    // If any of this is missing, the material and state stay as they were.
    if (look && !look->ManagedMaterials().empty() &&
        entity->Self()->GetBelow<Host::MeshVisual>(Host::Inactive::Include)) {
        m_material = look->ManagedMaterials().back();
        SwitchAtOnce(m_defaultState);
    }
}

// The old fade must end first, or it would go on writing over the values set here. Without a
// material only `m_isOn` changes, until `TakeMaterial` finds one and applies the default state.
void StealthCyllinder::SwitchAtOnce(bool isOn) {
    m_tween.Kill();
    m_isOn = isOn;
    SetAlpha(m_material, isOn ? 1 : 0);
    SetNoise(m_material, isOn ? m_settings->ShowingNoise : m_settings->HidingNoise);
}

// The start value is read now, while the tween is built, and not when its delay has passed. A
// cylinder caught at an opacity of 0.4 while it hides thus fades from 0.4 to 1, over the full
// `seconds`.
Host::Tween StealthCyllinder::FadeAlpha(float alpha, float seconds, const Host::Curve& curve, float delay) const {
    const auto start = [value = m_material->MainColor().a] { return value; };
    return Host::Tween::To(start, std::bind_front(SetAlpha, m_material), alpha, seconds).Ease(curve).Delay(delay);
}

Host::Tween StealthCyllinder::FadeNoise(float noise, float seconds, const Host::Curve& curve, float delay) const {
    const auto start = [value = m_material->GetVector(UVNoiseParamId).z] { return value; };
    return Host::Tween::To(start, std::bind_front(SetNoise, m_material), noise, seconds).Ease(curve).Delay(delay);
}

// Both tweens start at 0 in the sequence, so they run side by side, each with its own delay and
// length. Killing the former sequence keeps two of them from writing to the same material.
void StealthCyllinder::PlayFades(const Host::Tween& alpha, const Host::Tween& noise) {
    m_tween.Kill();
    m_tween = Host::Sequence().Insert(0, alpha).Insert(0, noise).LinkTo(this);
    m_tween.Play();
}

// ---- Its button ----

void StealthCyllinderButton::OnCreated() {
    if (!m_cyllinder) {
        // `OnFrame` returns early without a cylinder, so nothing there enables the button again.
        return m_interactable->SetEnabled(false);
    }
    m_interactable->OnHoverEnteredAsObservable().Subscribe([this] { m_isHovered = true; }).AddTo(this);
    m_interactable->OnHoverExitedAsObservable().Subscribe([this] { m_isHovered = false; }).AddTo(this);
    m_interactable->OnLongHoldCompletedAsObservable().Subscribe([this] { m_cyllinder->ChangeState(); }).AddTo(this);
}

void StealthCyllinderButton::OnFrame() {
    if (!m_cyllinder) {
        return;
    }
    m_interactable->SetEnabled(m_cyllinder->CanChangeState());
    // A hover from before the button was disabled is forgotten. Otherwise the hover face could
    // come back with the button although no hand is near.
    m_isHovered = m_isHovered && m_interactable->IsEnabled();
    const bool isOn = m_cyllinder->IsOn();
    // Exactly one of the three faces is enabled, as being on takes precedence over the hover.
    m_activateRenderer->SetEnabled(isOn);
    m_hoverRenderer->SetEnabled(!isOn && m_isHovered);
    m_normalRenderer->SetEnabled(!isOn && !m_isHovered);
}

}  // namespace Fennic::Solvane::Stealth
