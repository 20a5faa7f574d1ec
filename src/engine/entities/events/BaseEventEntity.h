// The records in the list of an `EntityAddonEventTrigger`. Each names something that happens to the entity, a condition
// on the story's state, and the listeners to call when both come together:
//
//     { "$type": "EventEntityInteract", "TargetTrigger": "#bell", "TargetHand": "Left",
//       "Conditions": { ... }, "Events": [ { "to": "#chime", "call": "Play" } ] }
//
// A record whose trigger or addon is missing never calls its listeners.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "engine/entities/events/EventArgsEntity.h"
#include "host/streams/Stream.h"
#include "platform/VRDefine.h"

#include <memory>
#include <string>

namespace Fennic::Velin {

class EntityAddonPickup;
class EventArgsInteract;
class InteractionTrigger;

/// Records are held by `std::shared_ptr`.
class BaseEventEntity : public std::enable_shared_from_this<BaseEventEntity> {
    HOST_TYPE(BaseEventEntity, void, HOST_FIELD(Conditions), HOST_FIELD(Events))

public:
    using Happenings = Host::Observable<EventArgsEntity>;

    virtual ~BaseEventEntity() = default;

    /// Listens to `entity` until that is disposed of. A record can listen only once: later calls do nothing. If testing
    /// the conditions throws, the error is logged and the record stops listening.
    void SubscribeObservable(const Host::Ref<BaseEntity>& entity);

    /// Publishes each event of the entity, whether or not the conditions hold.
    virtual Happenings GetObservable(const Host::Ref<BaseEntity>& entity) const = 0;

    /// Tested at each event, outside of any sequence.
    ParamConditionsNestable Conditions;
    AuthoredEventEntity Events;

protected:
    virtual void OnBeforeSubscribe(const Host::Ref<BaseEntity>& /*entity*/) {}

    /// Called when no more events can follow: the source has completed, or the entity was disposed of.
    virtual void OnObservableCompleted(const Host::Ref<BaseEntity>& /*entity*/) {}

private:
    void OnHappened(const EventArgsEntity& args);

    bool m_isSubscribed = false;
    Host::Subscription m_subscription;
};

/// Happens once, in the frame after the entity is ready. Its scene may still be loading then.
class EventEntityStart final : public BaseEventEntity {
    HOST_TYPE(EventEntityStart, BaseEventEntity)

public:
    Happenings GetObservable(const Host::Ref<BaseEntity>& entity) const override;
};

/// Happens at each click on a trigger. A standalone trigger takes no clicks while a normal sequence plays.
class EventEntityInteract final : public BaseEventEntity {
    HOST_TYPE(EventEntityInteract, BaseEventEntity, HOST_FIELD(TargetTrigger), HOST_FIELD(TargetHand))

public:
    Happenings GetObservable(const Host::Ref<BaseEntity>& entity) const override;

    Host::Ref<InteractionTrigger> TargetTrigger;
    Platform::VRDefine::HandType TargetHand = Platform::VRDefine::HandType::Both;  // `None` lets nothing through
};

/// Happens when a custom event is requested of the entity's `EntityAddonEventTrigger`.
class EventEntityCustomEvent final : public BaseEventEntity {
    HOST_TYPE(EventEntityCustomEvent, BaseEventEntity, HOST_FIELD(UseAllEvents), HOST_FIELD(EventName))

public:
    Happenings GetObservable(const Host::Ref<BaseEntity>& entity) const override;

    bool UseAllEvents = false;  // otherwise only those named exactly `EventName`
    std::string EventName;
};

/// The base of the records that listen to the entity's `EntityAddonPickup`.
class BaseEventEntityPickup : public BaseEventEntity {
    HOST_TYPE(BaseEventEntityPickup, BaseEventEntity, HOST_FIELD(TargetHand))

public:
    Happenings GetObservable(const Host::Ref<BaseEntity>& entity) const final;

    Platform::VRDefine::HandType TargetHand = Platform::VRDefine::HandType::Both;  // `None` lets nothing through

protected:
    virtual Host::Observable<EventArgsInteract> GetObservablePickup(EntityAddonPickup& pickup) const = 0;
};

class EventEntityPickupGrab final : public BaseEventEntityPickup {
    HOST_TYPE(EventEntityPickupGrab, BaseEventEntityPickup)

    Host::Observable<EventArgsInteract> GetObservablePickup(EntityAddonPickup& pickup) const override;
};

class EventEntityPickupRelease final : public BaseEventEntityPickup {
    HOST_TYPE(EventEntityPickupRelease, BaseEventEntityPickup)

    Host::Observable<EventArgsInteract> GetObservablePickup(EntityAddonPickup& pickup) const override;
};

}  // namespace Fennic::Velin
