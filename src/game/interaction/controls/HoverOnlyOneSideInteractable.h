// A thing that can be touched only from its front or only from its back. Height does not matter, and an interactor
// straight above or below it is on neither side.
#pragma once

#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::Interaction {

class HoverOnlyOneSideInteractable final : public Host::Interactable {
    HOST_TYPE(HoverOnlyOneSideInteractable, Host::Interactable, HOST_FIELD(m_sideType))

public:
    /// `Positive` is the side to which its forward axis points.
    HOST_INNER_ENUM(ZSideType, Positive, Negative)

    bool IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const override;

private:
    ZSideType m_sideType = ZSideType::Negative;
};

}  // namespace Fennic::Solvane::Interaction
