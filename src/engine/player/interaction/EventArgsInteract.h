// Who has entered, left or clicked an `InteractionTrigger`: a hand's laser, or the hand itself.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "platform/VRDefine.h"

#include <string>

namespace Fennic::Velin {

class EventArgsInteract {
    HOST_TYPE(EventArgsInteract, void, HOST_FIELD(m_handType), HOST_FIELD(m_interactor))

public:
    EventArgsInteract() = default;
    explicit EventArgsInteract(Host::Ref<Host::Component> interactor);

    /// The hand that acted; `None` without an interactor.
    Platform::VRDefine::HandType HandType() const { return m_handType; }

    /// A `LaserController` or a `HandObjectCollider`. Empty in the exit of one that was destroyed.
    const Host::Ref<Host::Component>& Interactor() const { return m_interactor; }
    bool IsLaser() const;
    bool IsTouch() const;

    /// Asks the interactor for its hand now.
    Platform::VRDefine::HandType GetHandTypeFromComponent() const;

    /// Where a thing hangs that this interactor takes: a laser's tracker, or a hand's grab pivot. Empty for others.
    Host::Ref<Host::Transform> GetGrabPivotTransformFromComponent() const;

    /// "EventArgsInteract (Right, Laser (LaserController))"
    std::string ToString() const;

private:
    Platform::VRDefine::HandType m_handType = Platform::VRDefine::HandType::None;
    Host::Ref<Host::Component> m_interactor;
};

using InteractorEvent = Host::AuthoredEvent<EventArgsInteract>;

}  // namespace Fennic::Velin
