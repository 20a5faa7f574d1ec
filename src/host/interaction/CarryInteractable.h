// A thing that can be carried by a hand, put into sockets and thrown. With both `m_TrackPosition` and `m_TrackRotation`
// off, it can be held but does not move, like a wheel or a lever.
#pragma once

#include "host/interaction/CarryMotion.h"
#include "host/interaction/Interactable.h"

namespace Host {

class CarryInteractable : public Interactable {
    HOST_TYPE(CarryInteractable, Interactable, HOST_FIELD(m_motion))

public:
    /// Returns the object that moves the thing, with its settings.
    CarryMotion& Motion();

    Ref<Transform> GetAttachTransform(const Ref<Interactor>& interactor) override;
    void ProcessInteractable(UpdatePhase phase) override;

protected:
    void OnSelectEntering(const SelectEnterArgs& args) override;
    void OnSelectExiting(const SelectExitArgs& args) override;

private:
    CarryMotion m_motion;
};

}  // namespace Host
