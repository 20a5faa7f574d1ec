/*
 * Small components that share no state and are driven by frame, enable, selection or hover calls.
 * Where the platform hub, the particles or the engine may be absent, they test for it and do
 * nothing or fall back to a default.
 */
#include "game/interaction/parts/SceneParts.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/base/Math.h"
#include "host/interaction/Interactor.h"
#include "host/picture/Camera.h"
#include "host/picture/particles/Particles.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane {

using Velin::VelinManager;

namespace Interaction {

void ConstraintTransformEyeCamera::OnLateFrame() {
    if (const auto& hub = Platform::VRPlatformManager::Instance()) {
        Place()->SetPose(hub->EyeCamera()->Place()->GetPose());
    }
}

void ParticleSwitch::OnEnabled() {
    if (m_Particle) {
        m_Particle->Play();
    }
}

void ParticleSwitch::OnDisabled() {
    if (m_Particle) {
        m_Particle->Stop();
    }
}

}  // namespace Interaction

namespace Locomotion::Domain::Service::Infra {

Host::Task<> InteractionLocomotionValidator::ListenAsync() {
    // Selections are heard only after this wait, so one that happens earlier reserves nothing.
    co_await Interaction::PlayerHands::WaitForHubsAsync(Lifetime());
    m_baseInteractor->SelectEntered().Add([this] { SetIsHolding(true); }).AddTo(this);
    m_baseInteractor->SelectExited().Add([this] { SetIsHolding(false); }).AddTo(this);
}

void InteractionLocomotionValidator::SetIsHolding(bool isHolding) {
    if (const auto locomotion = VelinManager::HasInstance() ? VelinManager::Locomotion() : nullptr) {
        // The reservation is keyed by `this`, so the release must pass the same key as the
        // request.
        isHolding ? locomotion->ReserveLocomotionMode(Mode::DisableBySystem, this)
                  : locomotion->DisposeLocomotionMode(this);
    }
}

}  // namespace Locomotion::Domain::Service::Infra

bool HandPanel::DeruVedHandPanelInteractable::IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const {
    if (!SimpleInteractable::IsHoverableBy(interactor)) {
        return false;
    }
    const auto player = VelinManager::IsExistAndInitialized() ? VelinManager::Objects()->Player() : nullptr;
    if (!player) {
        // Without a player there is no side to test, and the base class's answer stands.
        return true;
    }
    // Height is removed, so only the side on the ground counts. For a panel at the origin facing
    // +Z, a player at (0, 1, -2) gives (0, 0, -2) and a dot product of -2, which allows the hover;
    // at z = 2 it is refused.
    const glm::vec3 way = Host::ProjectOnPlane(player->Standpoint()->Position() - Place()->Position(), Host::Axis::Up);
    // A length below 0.001 gives no usable direction, so the hover is refused.
    return glm::length(way) >= 0.001f && glm::dot(way, Place()->Forward()) < 0;
}

}  // namespace Fennic::Solvane
