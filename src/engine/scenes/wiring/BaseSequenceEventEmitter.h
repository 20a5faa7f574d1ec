// Connects one switch, variable or custom event of a sequence component to the authored events of its scene, both ways:
//
//     { "$type": "SequenceEventEmitterStateSwitch", "m_targetIndex": 1,
//       "m_eventOnEmit": [ { "to": "#light", "call": "SetActive", "pass": true } ] }      // out of the sequence
//     "m_eventOnClick": [ { "to": "#emitter", "call": "EmitProcessorEvent", "with": true } ]      // into it
//
// Without `m_targetComponent` an emitter uses the nearest sequence component on its own object or above. It works
// whether or not that component is playing. Switches and variables raise an event only when they change.
#pragma once

#include "engine/core/sequences/SequenceProcessor.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <string>
#include <utility>

namespace Fennic::Velin {

class BaseSequenceComponent;

class BaseSequenceEventEmitter : public Host::Component {
    HOST_TYPE(BaseSequenceEventEmitter, Host::Component, HOST_FIELD(m_targetComponent))

protected:
    /// Returns the processor of the target. Empty if there is no target or it was destroyed.
    Host::Ref<SequenceProcessor> Processor() const;

    /// Called once, at creation, if there is a target.
    virtual void SubscribeComponentEvent() = 0;

    void OnCreated() final;

private:
    Host::Ref<BaseSequenceComponent> m_targetComponent;
};

/// The base of an emitter whose `TKey` selects values of the type `TValue`.
template <class TKey, class TValue>
class BaseSequenceEventEmitterOf : public BaseSequenceEventEmitter {
    HOST_TYPE(BaseSequenceEventEmitterOf, BaseSequenceEventEmitter, HOST_FIELD(m_eventOnEmit),
              HOST_OPERATION(EmitProcessorEvent))

public:
    /// Sets the value in the sequence, which also notifies all emitters with this key. Does nothing without a target.
    void EmitProcessorEvent(TValue value) {
        if (const auto processor = Processor()) {
            Write(*processor, value);
        }
    }

    Host::AuthoredEvent<TValue>& EventOnEventReceived() { return m_eventOnEmit; }

protected:
    using Notification = std::pair<TKey, TValue>;

    virtual const TKey& Key() const = 0;
    virtual void Write(SequenceProcessor& processor, TValue value) const = 0;

    /// Publishes the processor's changes or events of this kind, with any key.
    virtual Host::Observable<Notification> GetObservable() const = 0;

private:
    void SubscribeComponentEvent() final {
        GetObservable()
            .Where([this](const Notification& each) { return each.first == Key() && Processor(); })
            .Subscribe([this](const Notification& each) { m_eventOnEmit.Invoke(each.second); })
            .AddTo(this);
    }

    Host::AuthoredEvent<TValue> m_eventOnEmit;
};

class SequenceEventEmitterStateSwitch final : public BaseSequenceEventEmitterOf<int, bool> {
    HOST_TYPE(SequenceEventEmitterStateSwitch, BaseSequenceEventEmitterOf, HOST_FIELD(m_targetIndex))

    const int& Key() const override { return m_targetIndex; }
    void Write(SequenceProcessor& processor, bool value) const override { processor.SetSwitch(Key(), value); }
    Host::Observable<Notification> GetObservable() const override;

    int m_targetIndex = 0;
};

class SequenceEventEmitterStateVariable final : public BaseSequenceEventEmitterOf<int, int> {
    HOST_TYPE(SequenceEventEmitterStateVariable, BaseSequenceEventEmitterOf, HOST_FIELD(m_targetIndex))

    const int& Key() const override { return m_targetIndex; }
    void Write(SequenceProcessor& processor, int value) const override { processor.SetVariable(Key(), value); }
    Host::Observable<Notification> GetObservable() const override;

    int m_targetIndex = 0;
};

class SequenceEventEmitterCustom final : public BaseSequenceEventEmitterOf<std::string, int> {
    HOST_TYPE(SequenceEventEmitterCustom, BaseSequenceEventEmitterOf, HOST_FIELD(m_targetEventName))

    const std::string& Key() const override { return m_targetEventName; }
    void Write(SequenceProcessor& processor, int value) const override { processor.EmitCustomEvent(Key(), value); }
    Host::Observable<Notification> GetObservable() const override;

    std::string m_targetEventName;
};

}  // namespace Fennic::Velin
