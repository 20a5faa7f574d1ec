// A zone that notices hands and cannot be taken, so that a hand inside it closes on whatever lies there.
#pragma once

#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::Interaction {

class HoverOnlyInteractable final : public Host::Interactable {
    HOST_TYPE(HoverOnlyInteractable, Host::Interactable)

public:
    bool IsSelectableBy(const Host::Ref<Host::Interactor>& /*interactor*/) const override { return false; }
};

}  // namespace Fennic::Solvane::Interaction
