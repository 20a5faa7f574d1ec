/*
 * Drives the looks of props from state that others own: the clip of a prop, the grip of a hand,
 * the distance to the player. What is written through `WriteShared` acts on materials, not on
 * single renderers. Components that register with others also remove themselves again. Grip and
 * distance are read anew on enabling or in each frame, so a change that happened while a component
 * was disabled is not lost.
 */
#include "game/devices/props/SmallProps.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "engine/player/EntityPlayer.h"
#include "engine/scenes/wiring/ReferenceResolver.h"
#include "game/interaction/indication/MaterialValues.h"
#include "game/interaction/object/SizeInWorld.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic {
namespace {

/// Writes the value into each shared material of the renderers whose shader has the property.
void WriteShared(const std::vector<Host::Ref<Host::Visual>>& renderers, Host::Property property,
                 const Host::ShaderValue& value) {
    // Empty entries in the list are skipped. A material shared by two renderers is written twice
    // with the same value, which does no harm.
    for (const auto& renderer : renderers) {
        if (renderer) {
            InteractableObject::SetWhereDeclared(renderer->SharedMaterials(), property, value);
        }
    }
}

}  // namespace

void MonochromeParam::Set(bool isMonochromeEnable) {
    // Author the materials with a value of 1, because that is what switching back writes, not the
    // value they had before.
    WriteShared(m_Renderers, "_MonochromeEnabled", isMonochromeEnable ? 1.0f : m_MonochromeDisableRate);
}

// ---- The pod ----

void PodController::OnCreated() {
    // The listener is registered under `this`, and `OnDestroyed` removes it by the same pair of
    // key and owner. The lambda must not outlive the component.
    Reference::ReferenceResolver::AddListener(m_TargetObjectKey, this, [this](const auto& prop) { OnRegister(prop); });
}

void PodController::OnDestroyed() {
    Reference::ReferenceResolver::RemoveListener(m_TargetObjectKey, this);
}

void PodController::OnRegister(const Host::Ref<Host::Component>& component) {
    m_AnimationAddon = component->Self()->GetBelow<Velin::EntityPropAnimationAddon>(Host::Inactive::Include);
}

void PodController::OnFrame() {
    // The index is stored even if no entry matches, so the list is searched once per change of
    // clip. It starts at -1, so clip 0 counts as a change too.
    if (m_AnimationAddon && m_AnimationAddon->CurrentIndex() != m_PrevIndex) {
        m_PrevIndex = m_AnimationAddon->CurrentIndex();
        SetParam(FindParam(m_PrevIndex));
    }
}

const PodController::ColorParam* PodController::FindParam(int index) const {
    // The result points into `m_ColorParams`, so it is valid only until that list changes.
    const auto found = std::ranges::find(m_ColorParams, index, &ColorParam::AnimationIndex);
    return found != m_ColorParams.end() ? &*found : nullptr;
}

void PodController::SetParam(const ColorParam* param) const {
    if (param) {
        WriteShared(m_Renderers, "_EmissionColor", glm::vec4(param->Emission));
    }
}

namespace Solvane {

// ---- Clinging particles ----

void ZaruParticle::Initialuze() {
    if (m_Renderer.As<Host::MeshVisual>() || m_Renderer.As<Host::SkinVisual>() || m_Renderer.As<Host::SpriteVisual>()) {
        m_ParticleSystem->EmitFrom(m_Renderer);
    }
}

void ZaruParticle::OnEnabled() {
    // Selections made while the component was disabled raised no handler here, so the flag is read
    // afresh.
    m_IsSelected = m_Interactable->IsSelected();
    m_Interactable->SelectEntered().Add([this](const auto& args) { OnSelectEntered(args); }).AddTo(m_listening);
    m_Interactable->SelectExited().Add([this](const auto& args) { OnSelectExited(args); }).AddTo(m_listening);
}

void ZaruParticle::OnFrame() {
    TrySetActive(!m_IsSelected && m_ActiveSwitch->IsActiveInHierarchy());
    UpdateScale(m_ParticleSystem);
}

void ZaruParticle::TrySetActive(bool isActive) {
    if (m_ParticleSystem->IsPlaying() != isActive) {
        isActive ? m_ParticleSystem->Play() : m_ParticleSystem->Stop();
    }
}

void ZaruParticle::UpdateScale(const Host::Ref<Host::Particles>& particle) {
    if (!particle || !m_Renderer) {
        return;
    }
    // Only the first call stores the size it reads. Later the particles return the size written
    // below, and correcting that again would compound the correction from frame to frame.
    m_authoredSize = m_authoredSize.value_or(particle->StartSize());
    particle->SetStartSize(InteractableObject::UndoScale(*m_authoredSize, *m_Renderer->Place()));
}

// ---- The barrier ----

void KeepOutController::OnCreated() {
    m_animator = Self()->Get<Host::StateAnimator>();
}

void KeepOutController::OnEnabled() {
    // The player is looked up only here. If none has been found so far, the distance test stays
    // false until the component is enabled again.
    if (const auto player = Velin::VelinManager::HasInstance() ? Velin::VelinManager::Objects()->Player() : nullptr) {
        m_checkTarget = player->Standpoint();
    }
    if (m_keepoutType == KeepOutType::Conditional) {
        // Before the first frame no distance has been measured, so the barrier starts closed
        // unless `m_forceInside` is set. The parameter is set along with the state so that the two
        // agree.
        const bool isAccepted = IsAccepted();
        m_animator->Set(ACCEPTED, isAccepted);
        m_animator->Play(isAccepted ? STATIC_ACCEPT : STATIC_KEEPOUT);
    } else if (m_keepoutType == KeepOutType::ForceKeepOut) {
        m_animator->Play(STATIC_KEEPOUT);
    }
}

void KeepOutController::OnFrame() {
    // The distance counts height as well, and the limit is exclusive: with 7, a player at 6.9
    // metres is near and one at 7 is not.
    m_inSideState = m_checkTarget && glm::distance(m_checkTarget->Position(), Place()->Position()) < m_checkFieldSize;
    if (m_keepoutType == KeepOutType::Conditional) {
        m_animator->Set(ACCEPTED, IsAccepted());
    }
}

// ---- The holo monitor ----

void HeadPhoneHoloMonitor::OnStarted() {
    if (InteractableObject) {
        SetUIScale(InteractableObject->IsSelected() ? 1 : 0);
    }
}

void HeadPhoneHoloMonitor::OnFrame() {
    if (!InteractableObject) {
        return;
    }
    const bool isHeld = InteractableObject->IsSelected();
    // With a rate of 5 and frames of 0.02 seconds, each frame adds 0.1, so the display is open
    // after 10 frames. Letting go resets the timer at once.
    m_timer = isHeld ? Host::Clamp(m_timer + Host::Clock::FrameTime() * TimerRate, 0, 1) : 0;
    m_currentEase = isHeld ? OpenEase : CloseEase;
    SetUIScale(m_timer);
}

void HeadPhoneHoloMonitor::SetUIScale(float scaleY) {
    if (!TargetObject) {
        return;
    }
    const bool isShown = scaleY >= 0.001f;
    TargetObject->SetActive(isShown);
    if (isShown) {
        // Only the height is eased. Half way, `OutCubic` gives 1 - 0.5^3 = 0.875, so a base scale
        // of 0.05 yields a height of 0.04375, while the other axes stay at 0.05.
        TargetObject->Place()->SetLocalScale(BaseScale * glm::vec3(1, Host::EaseValue(m_currentEase, scaleY), 1));
    }
}

}  // namespace Solvane
}  // namespace Fennic
