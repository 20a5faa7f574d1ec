// Small components that let an author chain events without code. Each raises its `m_event` on a different occasion:
//
//     {"$type": "OnceEvent", "m_event": [{"to": "#greeting", "call": "Play"}]}
//     "m_firstHoverEntered": [{"to": "#once", "call": "Run"}]                      // elsewhere
//
// A call goes to the first component on an object that has an operation of this name, so two components with `Run` need
// separate objects. Their state is not saved.
#pragma once

#include "foundation/core/IRunner.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <string>
#include <vector>

namespace Fennic::Solvane::Event {

/// The base of the components that raise one authored event.
class BaseSceneEvent : public Host::Component {
    HOST_TYPE(BaseSceneEvent, Host::Component, HOST_FIELD(m_event))

protected:
    BaseSceneEvent() = default;

    void Raise() const { m_event.Invoke(); }

private:
    Host::AuthoredEvent<> m_event;
};

/// Raises its event at every `Run`. Several events can share its list of calls this way.
class SimpleEvent final : public BaseSceneEvent, public Module::Generic::IRunner<> {
    HOST_TYPE(SimpleEvent, BaseSceneEvent, HOST_FIELD(m_eventName), HOST_FIELD(m_debugStackTraceEnable),
              HOST_OPERATION(Run))

public:
    void Run() override { Raise(); }

private:
    std::string m_eventName;               // for authors; has no effect
    bool m_debugStackTraceEnable = false;  // has no effect
};

/// Raises its event when it is created.
class AwakeEvent final : public BaseSceneEvent {
    HOST_TYPE(AwakeEvent, BaseSceneEvent)

protected:
    void OnCreated() override { Raise(); }
};

/// Raises its event when it is destroyed.
class DestroyEvent final : public BaseSceneEvent {
    HOST_TYPE(DestroyEvent, BaseSceneEvent)

protected:
    void OnDestroyed() override { Raise(); }
};

/// Raises its event at `Run` if its flag is on. Enabling the component sets the flag, and disabling it clears it.
class ActivatableEvent final : public BaseSceneEvent, public Module::Generic::IRunner<> {
    HOST_TYPE(ActivatableEvent, BaseSceneEvent, HOST_OPERATION(Run), HOST_OPERATION(SetEnabledFlag))

public:
    void Run() override;

    bool Enabled() const { return m_enabled; }

    /// Sets only the flag, until the component is next enabled or disabled.
    void SetEnabledFlag(bool enabled) { m_enabled = enabled; }

protected:
    void OnEnabled() override { m_enabled = true; }
    void OnDisabled() override { m_enabled = false; }

private:
    bool m_enabled = false;
};

/// The base of events that are raised only by the first `Run`.
class BaseOnceEvent : public BaseSceneEvent, public Module::Generic::IRunner<> {
    HOST_TYPE(BaseOnceEvent, BaseSceneEvent, HOST_FIELD(m_completed), HOST_OPERATION(Run), HOST_OPERATION(SetCompleted))

public:
    /// Raises the event, unless it is completed. It counts as completed before it is raised, so a `Run` from inside it
    /// does nothing.
    void Run() final;

    /// Whether the event has been raised. Setting this to false lets the next `Run` raise it again.
    bool Completed() const { return m_completed; }
    void SetCompleted(bool completed) { m_completed = completed; }

protected:
    BaseOnceEvent() = default;

private:
    bool m_completed = false;
};

class OnceEvent final : public BaseOnceEvent {
    HOST_TYPE(OnceEvent, BaseOnceEvent)
};

class ResetableOnceEvent final : public BaseOnceEvent {
    HOST_TYPE(ResetableOnceEvent, BaseOnceEvent, HOST_FIELD(m_onReset), HOST_OPERATION(ResetEvent))

public:
    /// Raises `m_onReset`, and then lets the next `Run` raise the event again. Does nothing if the event is not
    /// completed.
    void ResetEvent();

private:
    Host::AuthoredEvent<> m_onReset;
};

/// Notifies its subscribers of each `Run`. Their subscriptions complete when it is destroyed.
class EventProxy final : public Host::Component, public Module::Generic::IRunner<> {
    HOST_TYPE(EventProxy, Host::Component, HOST_OPERATION(Run))

public:
    void Run() override { m_subject.Publish(); }

    /// Takes the same arguments as `Host::Observable::Subscribe`.
    template <class... Observer>
    Host::Subscription Subscribe(Observer... observer) const {
        return m_subject.Subscribe(std::move(observer)...);
    }

protected:
    void OnDestroyed() override { m_subject.Complete(); }

private:
    Host::Subject<Host::Unit> m_subject;
};

/// Raises its event when one of its proxies runs. Runs while the component is disabled are ignored.
class EventProxySubscriber final : public BaseSceneEvent {
    HOST_TYPE(EventProxySubscriber, BaseSceneEvent, HOST_FIELD(m_eventProxies))

protected:
    void OnCreated() override;

private:
    void OnCallProxyInternal() const;

    std::vector<Host::Ref<EventProxy>> m_eventProxies;  // read at creation; empty entries are skipped
};

/// Holds a flag and emits it: first `m_eventOnTrue` or `m_eventOnFalse`, then `m_eventOnValueChanged` with the flag.
class SimpleToggler final : public Host::Component {
    HOST_TYPE(SimpleToggler, Host::Component, HOST_FIELD(m_isOn), HOST_FIELD(m_emitOnStart), HOST_FIELD(m_eventOnTrue),
              HOST_FIELD(m_eventOnFalse), HOST_FIELD(m_eventOnValueChanged), HOST_OPERATION(Toggle),
              HOST_OPERATION(ToggleAndForceEmitEvent), HOST_OPERATION(ForceEmitEvent), HOST_OPERATION(SwapFlag))

public:
    bool IsOn() const { return m_isOn; }

    /// Sets the flag, and emits it if it has changed.
    void Toggle(bool flag);

    /// Sets the flag, and emits it even if it has not changed.
    void ToggleAndForceEmitEvent(bool flag);

    void ForceEmitEvent();
    void SwapFlag() { ToggleAndForceEmitEvent(!m_isOn); }

protected:
    void OnStarted() override;

private:
    bool m_isOn = false;
    bool m_emitOnStart = false;
    Host::AuthoredEvent<> m_eventOnTrue;
    Host::AuthoredEvent<> m_eventOnFalse;
    Host::AuthoredEvent<bool> m_eventOnValueChanged;
};

}  // namespace Fennic::Solvane::Event
