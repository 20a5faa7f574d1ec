/*
 * Turns what happens to an entity into calls of authored listeners. Each concrete record supplies
 * a stream through `GetObservable`; the base class subscribes to it, and tests the conditions at
 * each item before it invokes the events. Click and pickup records share one filter for the hand.
 * A record that lacks its source returns a stream that never publishes, so subscribing needs no
 * special case.
 */
#include "engine/entities/events/BaseEventEntity.h"

#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/events/EntityAddonEventTrigger.h"
#include "engine/entities/events/EntityAddonPickup.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "host/base/Log.h"

namespace Fennic::Velin {

using Happenings = BaseEventEntity::Happenings;
using Platform::VRDefine::HandType;

namespace {

/// Keeps what the wanted hand does, and tells it as happenings of `entity`.
Happenings DoneBy(HandType wanted, const Host::Observable<EventArgsInteract>& interactions,
                  const Host::Ref<BaseEntity>& entity) {
    // Without this case, the filter below would let through interactions whose own hand is `None`.
    if (wanted == HandType::None) {
        return Happenings::Never();
    }
    return interactions
        .Where(
            [wanted](const EventArgsInteract& args) { return wanted == HandType::Both || args.HandType() == wanted; })
        .Select([entity](const EventArgsInteract& args) {
            // This is the hand that acted, not the wanted one, so listeners can tell left from
            // right even with `Both`.
            return EventArgsEntity(entity, static_cast<int>(args.HandType()));
        });
}

}  // namespace

void BaseEventEntity::SubscribeObservable(const Host::Ref<BaseEntity>& entity) {
    // The flag is set before the hook runs, so a nested call from there returns here too.
    if (std::exchange(m_isSubscribed, true)) {
        return;
    }
    OnBeforeSubscribe(entity);
    // `TakeUntil` turns the entity's disposal into a normal completion, so the second callback
    // runs for it as well.
    m_subscription = GetObservable(entity)
                         .TakeUntil(entity->OnDisposeAsObservable())
                         .Subscribe([this](const EventArgsEntity& args) { OnHappened(args); },
                                    [this, entity] { OnObservableCompleted(entity); });
}

void BaseEventEntity::OnHappened(const EventArgsEntity& args) {
    const auto kept = shared_from_this();  // a listener may destroy the addon that owns this record
    try {
        if (Conditions.CalculateConditions(nullptr)) {
            Events.Invoke(args);
        }
    } catch (...) {
        Host::Log::Exception(std::current_exception());
        // This ends the record for good, because `m_isSubscribed` stays true.
        m_subscription = {};
    }
}

Happenings EventEntityStart::GetObservable(const Host::Ref<BaseEntity>& entity) const {
    // One frame later, the loop in `SubscribeEvents` has gone through the whole list, so records
    // further down already listen when this event comes.
    return Happenings::Return(EventArgsEntity(entity)).DelayFrames(1);
}

Happenings EventEntityInteract::GetObservable(const Host::Ref<BaseEntity>& entity) const {
    return TargetTrigger ? DoneBy(TargetHand, TargetTrigger->OnInteractorClickAsObservable(), entity)
                         : Happenings::Never();
}

Happenings EventEntityCustomEvent::GetObservable(const Host::Ref<BaseEntity>& entity) const {
    const auto mailbox = entity->GetAddon<EntityAddonEventTrigger>();
    if (!mailbox) {
        return Happenings::Never();
    }
    // The filter holds copies of both fields, so changing them after the subscription has no
    // effect on it.
    return mailbox->CustomEventRequestedAsObservable()
        .Where([useAll = UseAllEvents, name = EventName](const CustomEvent& event) {
            return useAll || event.Name == name;
        })
        .Select([entity](const CustomEvent& event) { return EventArgsEntity(entity, event.Value, event.Name); });
}

Happenings BaseEventEntityPickup::GetObservable(const Host::Ref<BaseEntity>& entity) const {
    const auto pickup = entity->GetAddon<EntityAddonPickup>();
    // The overrides are called only if the addon exists, so they can take a reference and need no
    // check.
    return pickup ? DoneBy(TargetHand, GetObservablePickup(*pickup), entity) : Happenings::Never();
}

Host::Observable<EventArgsInteract> EventEntityPickupGrab::GetObservablePickup(EntityAddonPickup& pickup) const {
    return pickup.OnPickupGrabAsObservable();
}

Host::Observable<EventArgsInteract> EventEntityPickupRelease::GetObservablePickup(EntityAddonPickup& pickup) const {
    return pickup.OnPickupReleaseAsObservable();
}

}  // namespace Fennic::Velin
