/*
 * Finds the sequence component that an emitter listens to, and turns the processor's streams into
 * pairs of key and value. OnCreated settles the target first and subscribes only if there is one,
 * because the streams are taken directly from its processor. The pairs carry every key; the base
 * class picks out the emitter's own and raises the authored event with the value.
 */
#include "engine/scenes/wiring/BaseSequenceEventEmitter.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/StateValues.h"

namespace Fennic::Velin {

void BaseSequenceEventEmitter::OnCreated() {
    if (!m_targetComponent) {
        // An authored target takes precedence over this search. The search is made once, so a
        // component added above later is not noticed.
        m_targetComponent = Self()->GetAbove<BaseSequenceComponent>(Host::Inactive::Include);
    }
    if (m_targetComponent) {
        SubscribeComponentEvent();
    }
}

Host::Ref<SequenceProcessor> BaseSequenceEventEmitter::Processor() const {
    return m_targetComponent ? m_targetComponent->Processor() : nullptr;
}

auto SequenceEventEmitterStateSwitch::GetObservable() const -> Host::Observable<Notification> {
    // Uses the processor without a check, so this may be called only while there is one. Setting
    // switch 3 to true gives the pair (3, true), which passes only in emitters whose key is 3.
    return Processor()->OnStateSwitchChangedAsObservable().Select(
        [](const SwitchChange& change) { return Notification(change.Index, change.Flag); });
}

auto SequenceEventEmitterStateVariable::GetObservable() const -> Host::Observable<Notification> {
    return Processor()->OnStateVariableChangedAsObservable().Select(
        [](const VariableChange& change) { return Notification(change.Index, change.Value); });
}

auto SequenceEventEmitterCustom::GetObservable() const -> Host::Observable<Notification> {
    return Processor()->CustomEventAsObservable().Select(
        [](const CustomEvent& event) { return Notification(event.Name, event.Value); });
}

}  // namespace Fennic::Velin
