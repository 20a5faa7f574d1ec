/*
 * Gates authored events behind flags that the components keep. The once event and the toggler
 * store their new state before they raise anything, so calls from inside an event already see it.
 */
#include "game/devices/scene/events/SceneEvents.h"

#include <utility>

namespace Fennic::Solvane::Event {

void ActivatableEvent::Run() {
    if (m_enabled) {
        Raise();
    }
}

void BaseOnceEvent::Run() {
    if (!std::exchange(m_completed, true)) {
        Raise();
    }
}

void ResetableOnceEvent::ResetEvent() {
    if (Completed()) {
        const Host::Pin pinned = Host::PinOf(*this);  // the event may destroy the component
        m_onReset.Invoke();
        // Cleared last, so that a `Run` from inside `m_onReset` still does nothing.
        SetCompleted(false);
    }
}

// ---- Proxies ----

void EventProxySubscriber::OnCreated() {
    for (const Host::Ref<EventProxy>& proxy : m_eventProxies) {
        if (proxy) {
            // The callback captures `this`, so the subscription is tied to this component.
            proxy->Subscribe([this] { OnCallProxyInternal(); }).AddTo(this);
        }
    }
}

void EventProxySubscriber::OnCallProxyInternal() const {
    if (IsEnabled()) {
        Raise();
    }
}

// ---- The toggler ----

void SimpleToggler::OnStarted() {
    if (m_emitOnStart) {
        ForceEmitEvent();
    }
}

void SimpleToggler::Toggle(bool flag) {
    // Setting true on a toggler that is already on emits nothing.
    if (flag != m_isOn) {
        ToggleAndForceEmitEvent(flag);
    }
}

void SimpleToggler::ToggleAndForceEmitEvent(bool flag) {
    m_isOn = flag;
    ForceEmitEvent();
}

void SimpleToggler::ForceEmitEvent() {
    const Host::Pin pinned = Host::PinOf(*this);  // the first event may destroy the component
    (m_isOn ? m_eventOnTrue : m_eventOnFalse).Invoke();
    m_eventOnValueChanged.Invoke(m_isOn);
}

}  // namespace Fennic::Solvane::Event
