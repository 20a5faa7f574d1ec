// A zone that a hand can hover but not select. A hand inside it can still grab whatever lies there.
#pragma once

#include "host/interaction/Interactor.h"
#include "host/interaction/SimpleInteractable.h"

namespace Fennic::Solvane::Interaction {

class HoverOnlyInteractable final : public Host::SimpleInteractable {
    HOST_TYPE(HoverOnlyInteractable, Host::SimpleInteractable, HOST_FIELD(m_isForEmptyHands))

public:
    bool IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const override {
        return SimpleInteractable::IsHoverableBy(interactor) && !(m_isForEmptyHands && interactor->HasSelection());
    }
    bool IsSelectableBy(const Host::Ref<Host::Interactor>& /*interactor*/) const override { return false; }

private:
    bool m_isForEmptyHands = false;  // a hand that holds something does not count
};

}  // namespace Fennic::Solvane::Interaction
