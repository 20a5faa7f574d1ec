/*
 * Sends a number under an event name, or waits for one, on either the global stream or the
 * processor's own. Emitting finishes within the call, while a wait suspends until a value passes
 * the filter. The filter and the optional write of the received value live in CustomEventValues,
 * apart from the choice of stream.
 */
#include "engine/commands/flow/CommandSequenceCustomEvent.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/ValuesNamed.h"
#include "engine/core/values/VelinOperand.h"

namespace Fennic::Velin {

std::function<bool(int)> CustomEventValues::Filter(SequenceProcessor& processor) const {
    if (!UseFilterComparison) {
        return [](int) { return true; };
    }
    VelinCompare::CalculateCompare(ComparisonType, 0, 0);  // an unknown one fails the wait, and not the sender later
    // The received value is the left side: with Equal and an input of 2, a 3 is passed over and a
    // 2 matches. The test keeps references to this object and the processor, so both must outlive
    // the wait.
    return [this, &processor](int value) {
        return VelinCompare::CalculateCompare(ComparisonType, value, ValueInput.GetValue(&processor));
    };
}

void CustomEventValues::WriteReceived(SequenceProcessor& processor, int value) const {
    if (WriteMode) {
        ValueOutput.SetValue(&processor, value);
    }
}

Host::Task<> CommandSequenceCustomEvent::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    if (ProcessMode == ProcessModeType::Wait) {
        return WaitAsync(processor, std::move(token));
    }
    if (ProcessMode == ProcessModeType::Emit) {
        Emit(processor);
    }
    return {};
}

void CommandSequenceCustomEvent::Emit(SequenceProcessor& processor) const {
    const int value = ValueInput.GetValue(&processor);
    if (IsGlobalEvent) {
        VelinManager::Sequence()->EmitGlobalCustomEvent(EventName, value);
    } else {
        processor.EmitCustomEvent(EventName, value);
    }
}

Host::Task<> CommandSequenceCustomEvent::WaitAsync(SequenceProcessor& processor, Host::CancellationToken token) const {
    const Host::Observable<int> values =
        IsGlobalEvent ? ValuesNamed(VelinManager::Sequence()->GlobalCustomEventAsObservable(), EventName)
                      : ValuesNamed(processor.CustomEventAsObservable(), EventName);
    // The first value that passes ends the wait, and only then is the output written.
    WriteReceived(processor, co_await values.Where(Filter(processor)).FirstAsync(std::move(token)));
}

}  // namespace Fennic::Velin
