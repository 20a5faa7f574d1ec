// The argument of the events of an `InteractionTrigger`: which laser or hand has entered, left or clicked it.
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

    /// The hand that the interactor belongs to; `None` without an interactor.
    Platform::VRDefine::HandType HandType() const { return m_handType; }

    /// A `LaserController` or a `HandObjectCollider`. Empty for the exit of an interactor that was destroyed.
    const Host::Ref<Host::Component>& Interactor() const { return m_interactor; }
    bool IsLaser() const;
    bool IsTouch() const;

    /// Returns the hand to which the interactor belongs now.
    Platform::VRDefine::HandType GetHandTypeFromComponent() const;

    /// Returns the transform to attach a grabbed thing to: a laser's tracker, or a hand's grab pivot. Empty for others.
    Host::Ref<Host::Transform> GetGrabPivotTransformFromComponent() const;

    /// Returns text like "EventArgsInteract (Right, Laser (LaserController))".
    std::string ToString() const;

private:
    Platform::VRDefine::HandType m_handType = Platform::VRDefine::HandType::None;
    Host::Ref<Host::Component> m_interactor;
};

using InteractorEvent = Host::AuthoredEvent<EventArgsInteract>;

}  // namespace Fennic::Velin
