/*
 * Evaluates a condition on request and reports the result through events.
 */
#include "engine/scenes/wiring/BaseEventFilter.h"

#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"

namespace Fennic::Velin {

void EventFilterVelinConditional::Run() {
    const Host::Pin pin = Host::PinOf(*this);  // a listener may destroy the filter
    const auto processor = Processor();
    // Evaluated once, before any listener runs, so both events report the same result even if a
    // listener changes what the condition reads.
    const bool result = m_evaluateCondition.CalculateConditions(processor ? &*processor : nullptr);
    Forward(result);
    m_eventOnEvaluate.Invoke(result);
}

Host::Ref<SequenceProcessor> EventFilterVelinConditional::Processor() const {
    return m_processorSource ? m_processorSource->Processor() : nullptr;
}

}  // namespace Fennic::Velin
