// Connects a scene to one switch or variable of the story. It passes the value to the authored events once the engine
// is ready and at every later change, and other components can set the value through it.
//
//     {"$type": "StateAccessorValue", "m_targetWrite": {"SourceType": 0, "Index": 5},
//      "m_eventOnValueChanged": [{"to": "#counter", "call": "Show", "pass": true}]}
#pragma once

#include "engine/core/values/ParamVelinValueTarget.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Velin {

class ISequenceProcessorSource;

class StateAccessorValue final : public Host::Component {
    HOST_TYPE(StateAccessorValue, Host::Component, HOST_FIELD(m_targetWrite), HOST_FIELD(m_processorSource),
              HOST_FIELD(m_evaluateOnStart), HOST_FIELD(m_eventOnValueChanged), HOST_OPERATION(RequestSetValue),
              HOST_OPERATION(SetValueBool))

public:
    int GetValue() const;

    /// Sets the value, and returns whether that changed it.
    bool SetValue(int value);

    /// Set the value, for use by authored events.
    void RequestSetValue(int value) { SetValue(value); }
    void SetValueBool(bool value) { SetValue(value ? 1 : 0); }

    /// Emits each change of the value, whoever makes it.
    Host::Observable<int> OnTargetValueChangedAsObObservable() const;

protected:
    void OnStarted() override;

private:
    void OnVelinInitialized();
    SequenceProcessor* Processor() const;

    ParamVelinValueWriteTarget m_targetWrite;
    Host::Ref<ISequenceProcessorSource> m_processorSource;
    bool m_evaluateOnStart = true;
    Host::AuthoredEvent<int> m_eventOnValueChanged;
};

}  // namespace Fennic::Velin
