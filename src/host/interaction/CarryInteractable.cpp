/*
 * Connects the selection events of an interactable to its `CarryMotion`. The motion follows the
 * first interactor, so only the first arrival and the departure of the followed one matter to it.
 */
#include "host/interaction/CarryInteractable.h"

#include "host/interaction/SocketInteractor.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"

namespace Host {

CarryMotion& CarryInteractable::Motion() {
    // Settings may be wanted before anything has taken the thing.
    if (!m_motion.IsInitialized()) {
        m_motion.Initialize(this, Self()->Get<Body>());
    }
    return m_motion;
}

Ref<Transform> CarryInteractable::GetAttachTransform(const Ref<Interactor>& interactor) {
    return Motion().GetAttachTransform(interactor);
}

void CarryInteractable::ProcessInteractable(UpdatePhase phase) {
    Interactable::ProcessInteractable(phase);
    m_motion.ProcessInteractable(phase);
}

void CarryInteractable::OnSelectEntering(const SelectEnterArgs& args) {
    // Asked before the base call, which counts the new interactor in.
    const bool isFirst = !IsSelected();
    Interactable::OnSelectEntering(args);
    if (isFirst) {
        m_motion.Initialize(this, Self()->Get<Body>());  // the body may be new
        m_motion.Grab();
    }
}

void CarryInteractable::OnSelectExiting(const SelectExitArgs& args) {
    // Also asked before the base call, while the leaving interactor is still listed.
    const bool wasFollowed = FirstSelecting() == args.interactor;
    Interactable::OnSelectExiting(args);
    if (!wasFollowed) {
        return;
    }
    m_motion.Drop();
    if (IsSelected()) {
        m_motion.Grab();  // and glides over to the next hand
    } else if (args.interactor.As<SocketInteractor>()) {
        // The throw is still pending at this point; a thing taken out of a socket gets none.
        m_motion.CancelThrow();
    }
}

}  // namespace Host
