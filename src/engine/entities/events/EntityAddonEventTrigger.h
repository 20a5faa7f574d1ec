// Holds the authored events of an entity (see BaseEventEntity.h), and receives its custom events:
//
//     { "$type": "EntityAddonEventTrigger", "m_events": [
//         { "$type": "EventEntityCustomEvent", "EventName": "Ring", "Events": [ { "to": "#chime", "call": "Play" } ] } ] }
//
//     entity->GetAddon<EntityAddonEventTrigger>()->RequestCustomEvent("Ring", 3);
//
// The events are active as soon as the entity is ready. A reset changes nothing.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"
#include "host/streams/Stream.h"

#include <memory>
#include <string>
#include <vector>

namespace Fennic::Velin {

class BaseEventEntity;
struct CustomEvent;

class EntityAddonEventTrigger final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonEventTrigger, BaseEntityAddon, HOST_FIELD(m_events),
              HOST_OPERATION_AS(RequestCustomEvent, const std::string&))

public:
    void RequestCustomEvent(const std::string& eventName) { RequestCustomEvent(eventName, 0); }
    void RequestCustomEvent(const std::string& eventName, int value);

    /// Publishes each request.
    Host::Observable<CustomEvent> CustomEventRequestedAsObservable() const;

    /// Publishes the value of each request with exactly this name.
    Host::Observable<int> CustomEventRequestedAsObservable(const std::string& eventName) const;

private:
    void OnAwake() override;
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}

    void SubscribeEvents();

    std::vector<std::shared_ptr<BaseEventEntity>> m_events;
    Host::Subject<CustomEvent> m_subjectCustomEventRequested;
};

}  // namespace Fennic::Velin
