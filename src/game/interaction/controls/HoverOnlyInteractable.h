// A zone that a hand can hover but not select. A hand inside it can still grab whatever lies there.
#pragma once

#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::Interaction {

class HoverOnlyInteractable final : public Host::Interactable {
    HOST_TYPE(HoverOnlyInteractable, Host::Interactable)

public:
    bool IsSelectableBy(const Host::Ref<Host::Interactor>& /*interactor*/) const override { return false; }
};

}  // namespace Fennic::Solvane::Interaction
