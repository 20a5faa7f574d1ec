// A zone that a hand can hover but not select. A hand inside it can still grab whatever lies there.
//
// What counts is what a tracked hand does by itself, and which control it is nearest to. The zone does not feel a hand
// that hangs in it while the player turns, walks or kneels, or while the zone comes to the hand; it does as soon as
// that clearly moves. And a hand is broader than most buttons: of all that it touches, only the nearest feels it.
#pragma once

#include "host/interaction/SimpleInteractable.h"

namespace Host {
class TouchInteractor;
}

namespace Fennic::Solvane::Interaction {

class HoverOnlyInteractable final : public Host::SimpleInteractable {
    HOST_TYPE(HoverOnlyInteractable, Host::SimpleInteractable, HOST_FIELD(m_isForEmptyHands), HOST_FIELD(m_isPushed))

public:
    bool IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const override;
    bool IsSelectableBy(const Host::Ref<Host::Interactor>& /*interactor*/) const override { return false; }

    /// Call this when the zone comes into sight: what hands have done before does not count. Does nothing for other
    /// things than such a zone.
    static void IgnorePresentHands(const Host::Ref<Host::Interactable>& zone);

private:
    /// Returns what it is a part of: the control above it that has an `IReachHint`, or else itself.
    const Host::Object* Control() const;
    bool IsNearestTo(const Host::TouchInteractor& hand) const;
    bool IsReachedBy(const Host::TouchInteractor& hand) const;
    std::int64_t FirstFrameWith(const Host::TouchInteractor& hand) const;

    bool m_isForEmptyHands = false;  // a hand that holds something does not count
    bool m_isPushed = false;         // only a hand counts that comes in or up, and does not pass over it
    std::int64_t m_firstFrame = 0;   // in which it came into sight
};

}  // namespace Fennic::Solvane::Interaction
