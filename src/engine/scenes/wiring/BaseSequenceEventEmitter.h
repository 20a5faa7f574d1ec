// Connects one switch, variable or custom event of a sequence component to the authored events of its scene, both ways:
//
//     { "$type": "SequenceEventEmitterStateSwitch", "m_targetIndex": 1,
//       "m_eventOnEmit": [ { "to": "#light", "call": "SetActive", "pass": true } ] }      // out of the sequence
//     "m_eventOnClick": [ { "to": "#emitter", "call": "EmitProcessorEvent", "with": true } ]      // into it
//
// Without `m_targetComponent` an emitter serves the nearest sequence component on its own object or above. It works
// whether that plays or not. Switches and variables are told only when they change.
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
    /// The processor of the target. Empty when there is no target, or none any more.
    Host::Ref<SequenceProcessor> Processor() const;

    /// Called once, at creation, when there is a target.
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
    /// Writes the value into the sequence, from where it reaches all emitters with this key. Does nothing without a
    /// target.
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

    /// What the processor tells about values of this kind, whatever their key.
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
