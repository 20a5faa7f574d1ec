// A thing that goes with the hand that takes it, lies in sockets, and flies when it is thrown. With both kinds of
// tracking switched off it stays where it is and can still be held: a wheel, a lever.
#pragma once

#include "host/interaction/CarryMotion.h"
#include "host/interaction/Interactable.h"

namespace Host {

class CarryInteractable : public Interactable {
    HOST_TYPE(CarryInteractable, Interactable, HOST_FIELD(m_motion))

public:
    /// How it goes along.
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
