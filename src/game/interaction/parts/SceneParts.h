// Small components that work on their own wherever a scene places them.
#pragma once

#include "engine/player/locomotion/LocomotionController.h"
#include "host/interaction/SimpleInteractable.h"

namespace Host {
class Particles;
}

namespace Fennic::Solvane {
namespace Interaction {

/// Puts its object at the pose of the eye camera, late in every frame.
class ConstraintTransformEyeCamera final : public Host::Component {
    HOST_TYPE(ConstraintTransformEyeCamera, Host::Component)

protected:
    void OnLateFrame() override;
};

/// Lets particles emit for exactly as long as it is enabled.
class ParticleSwitch final : public Host::Component {
    HOST_TYPE(ParticleSwitch, Host::Component, HOST_FIELD(m_Particle))

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Host::Ref<Host::Particles> m_Particle;
};

}  // namespace Interaction

namespace Locomotion::Domain::Service::Infra {

/// Keeps the player from moving while an interactor holds something. It listens from the time the engine is ready.
class InteractionLocomotionValidator final : public Host::Component {
    HOST_TYPE(InteractionLocomotionValidator, Host::Component, HOST_FIELD(m_baseInteractor),
              HOST_FIELD(m_modeReserveType))

    using Mode = Velin::LocomotionController::ModeReserveType;

protected:
    void OnStarted() override { ListenAsync().Forget(); }

private:
    Host::Task<> ListenAsync();
    void SetIsHolding(bool isHolding);

    Host::Ref<Host::Interactor> m_baseInteractor;
    Mode m_modeReserveType = Mode::DisableBySystem;  // has no effect: `DisableBySystem` is always used
};

}  // namespace Locomotion::Domain::Service::Infra

namespace HandPanel {

/// A panel that can be touched only while its forward axis points away from where the player stands.
class DeruVedHandPanelInteractable : public Host::SimpleInteractable {
    HOST_TYPE(DeruVedHandPanelInteractable, Host::SimpleInteractable)

public:
    bool IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const override;
};

}  // namespace HandPanel
}  // namespace Fennic::Solvane
