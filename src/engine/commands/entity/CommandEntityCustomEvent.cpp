#include "engine/commands/entity/CommandEntityCustomEvent.h"

#include "engine/entities/events/EntityAddonEventTrigger.h"
#include "host/frame/Finally.h"

namespace Fennic::Velin {

Host::Task<> CommandEntityCustomEvent::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    if (ProcessMode == ProcessModeType::WaitAny || ProcessMode == ProcessModeType::WaitAll) {
        return WaitAsync(processor, std::move(token));
    }
    if (ProcessMode == ProcessModeType::Emit) {
        Emit(processor);
    }
    return {};
}

void CommandEntityCustomEvent::Emit(SequenceProcessor& processor) const {
    const int value = ValueInput.GetValue(&processor);
    for (const auto& trigger : GetTargetedAddons<EntityAddonEventTrigger>(processor)) {
        if (trigger) {  // the answer of an earlier one may have destroyed it
            trigger->RequestCustomEvent(EventName, value);
        }
    }
}

Host::Task<> CommandEntityCustomEvent::WaitAsync(SequenceProcessor& processor, Host::CancellationToken token) const {
    const auto listening = Host::CancellationSource::Linked(token);
    const Host::Finally endListeners([&] { listening.Cancel(); });
    const auto passes = [&](int value) { return PassesFilter(processor, value); };

    std::vector<Host::Task<int>> listeners;
    for (const auto& trigger : GetTargetedAddons<EntityAddonEventTrigger>(processor)) {
        const auto values = trigger->CustomEventRequestedAsObservable(EventName);
        listeners.push_back(values.Where(passes).FirstAsync(listening.Token()));
    }
    if (listeners.empty()) {
        co_return;
    }
    if (ProcessMode == ProcessModeType::WaitAny) {
        const auto [index, value] = co_await Host::WhenAny(listeners);
        co_return WriteReceived(processor, value);
    }
    co_await Host::WhenAll(listeners);
    if (TargetIndexEventOutput >= 0 && TargetIndexEventOutput < std::ssize(listeners)) {
        WriteReceived(processor, listeners[TargetIndexEventOutput].Result());
    }
}

}  // namespace Fennic::Velin
