/*
 * Relays requested custom events through one subject, and starts the authored records when the
 * entity signals its later initialization. Custom event records listen to that same subject, which
 * keeps nothing, so a request made before they subscribe does not reach them.
 */
#include "engine/entities/events/EntityAddonEventTrigger.h"

#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/ValuesNamed.h"
#include "engine/entities/events/BaseEventEntity.h"

namespace Fennic::Velin {

void EntityAddonEventTrigger::OnAwake() {
    Entity()->OnLaterInitializeAsObservable().Subscribe([this] { SubscribeEvents(); }).AddTo(this);
}

void EntityAddonEventTrigger::SubscribeEvents() {
    // If the signal comes again, records that already listen ignore the second call.
    for (const auto& event : m_events) {
        if (event) {
            event->SubscribeObservable(Entity());
        }
    }
}

void EntityAddonEventTrigger::RequestCustomEvent(const std::string& eventName, int value) {
    m_subjectCustomEventRequested.Publish({eventName, value});
}

Host::Observable<CustomEvent> EntityAddonEventTrigger::CustomEventRequestedAsObservable() const {
    return m_subjectCustomEventRequested;
}

Host::Observable<int> EntityAddonEventTrigger::CustomEventRequestedAsObservable(const std::string& eventName) const {
    return ValuesNamed(CustomEventRequestedAsObservable(), eventName);
}

}  // namespace Fennic::Velin
