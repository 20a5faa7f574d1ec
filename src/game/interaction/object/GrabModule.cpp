#include "game/interaction/object/GrabModule.h"

#include "game/interaction/hands/PlayerHands.h"
#include "host/interaction/Interactable.h"
#include "host/physics/Body.h"
#include "host/physics/Queries.h"

namespace Fennic::InteractableObject {

void GrabModule::OnSelectEntering() {
    if (!std::exchange(m_IsSelectEnterd, true)) {
        Grab();
    }
}

void GrabModule::OnSelectExiting() {
    if (std::exchange(m_IsSelectEnterd, false)) {
        Drop();
    }
}

void GrabModule::ProcessInteractable(Host::UpdatePhase phase) {
    if (phase == Host::UpdatePhase::Fixed && !m_IsSelectEnterd && m_Rigidbody && m_Owner->IsSelected()) {
        RestInSocket();
    }
    CarryMotion::ProcessInteractable(phase);
}

// A socket leaves the body as it is, so a free one would gather speed for as long as it lies there, and fall out of it
// in a pause.
void GrabModule::RestInSocket() const {
    m_Rigidbody->Stop();
    if (m_Rigidbody->UsesGravity()) {
        m_Rigidbody->AddAcceleration(-Host::Physics::Gravity);
    }

    // A free body does not obey the moves that are meant for a kinematic one.
    if (m_MovementType == Host::MovementType::Kinematic && !m_Rigidbody->IsKinematic()) {
        PutAtTarget();
    }
}

Host::Ref<Host::Transform> GrabModule::GetAttachTransform(const Host::Ref<Host::Interactor>& interactor) {
    using enum Platform::VRDefine::HandType;
    const auto side = Solvane::Interaction::PlayerHands::SideOf(interactor);
    if (side == None && m_SocketAttachTransform) {
        return m_SocketAttachTransform;
    }
    if (!m_IsAttachTransformSepalated) {
        return CarryMotion::GetAttachTransform(interactor);
    }
    const TransformRef own = side == Left ? m_LeftAttachTransform : side == Right ? m_RightAttachTransform : nullptr;
    return own ? own : m_Owner->Place();
}

void GrabModule::UpdateTarget(const Host::Ref<Host::Interactor>& interactor, float timeDelta) {
    if (!std::exchange(m_isSkipNextAttachEase, false)) {
        return CarryMotion::UpdateTarget(interactor, timeDelta);
    }
    m_TargetWorldPosition = GetWorldAttachPosition(interactor);
    m_TargetWorldRotation = GetWorldAttachRotation(interactor);
}

void GrabModule::Detach() {
    if (!m_ThrowOnDetach || !m_Rigidbody) {
        return;
    }
    m_Rigidbody->SetIsKinematic(false);  // first: a kinematic body ignores velocities
    CarryMotion::Detach();
    m_onThrow.Publish();
}

}  // namespace Fennic::InteractableObject
