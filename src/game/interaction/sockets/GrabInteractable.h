// A thing that can be carried, and that decides whether the hand that holds it stays visible.
#pragma once

#include "host/interaction/CarryInteractable.h"
#include "host/interaction/HandViewState.h"

namespace Fennic::Solvane::Interaction {

class GrabInteractable : public Host::CarryInteractable, public Host::IHandStateProvider {
    HOST_TYPE(GrabInteractable, Host::CarryInteractable, HOST_FIELD(m_HandViewState))

public:
    Host::HandViewState State() const override { return m_HandViewState; }

private:
    Host::HandViewState m_HandViewState = Host::HandViewState::Disable;
};

}  // namespace Fennic::Solvane::Interaction
