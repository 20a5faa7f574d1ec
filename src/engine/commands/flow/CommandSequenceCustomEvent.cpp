#include "engine/commands/flow/CommandSequenceCustomEvent.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/ValuesNamed.h"
#include "engine/core/values/VelinOperand.h"

namespace Fennic::Velin {

bool CustomEventValues::PassesFilter(SequenceProcessor& processor, int value) const {
    return !UseFilterComparison ||
           VelinCompare::CalculateCompare(ComparisonType, value, ValueInput.GetValue(&processor));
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
    const auto passes = [&](int value) { return PassesFilter(processor, value); };
    WriteReceived(processor, co_await values.Where(passes).FirstAsync(std::move(token)));
}

}  // namespace Fennic::Velin
