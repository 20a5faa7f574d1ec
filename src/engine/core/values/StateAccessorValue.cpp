/*
 * Forwards reads, writes and change notices between a component and its write target. Nothing is
 * subscribed or invoked before the engine reports that it is ready. `GetValue` and `SetValue` look
 * up the processor at each call, but a subscription keeps the one found when it was made.
 */
#include "engine/core/values/StateAccessorValue.h"

#include "engine/core/contracts/ISequenceProcessorSource.h"
#include "engine/core/hub/VelinManager.h"

namespace Fennic::Velin {

void StateAccessorValue::OnStarted() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { OnVelinInitialized(); }).AddTo(this);
}

void StateAccessorValue::OnVelinInitialized() {
    OnTargetValueChangedAsObObservable()
        .Subscribe([this](int value) { m_eventOnValueChanged.Invoke(value); })
        .AddTo(this);
    // Comes after the subscription, so a change made by a handler of this first value is passed
    // on, too.
    if (m_evaluateOnStart) {
        m_eventOnValueChanged.Invoke(GetValue());
    }
}

int StateAccessorValue::GetValue() const {
    return m_targetWrite.GetValue(Processor());
}

bool StateAccessorValue::SetValue(int value) {
    return m_targetWrite.SetValue(Processor(), value);
}

Host::Observable<int> StateAccessorValue::OnTargetValueChangedAsObObservable() const {
    return m_targetWrite.ValueChangedObservable(Processor());
}

SequenceProcessor* StateAccessorValue::Processor() const {
    return ISequenceProcessorSource::ProcessorOf(m_processorSource);
}

}  // namespace Fennic::Velin
