/*
 * Carries a number between sequences and the event triggers of the targeted entities, in either
 * direction. `PlayAsync` picks the direction by `ProcessMode`: sending finishes within the call,
 * while waiting hands back a task that runs on. The waiting side turns each trigger into a
 * filtered stream, awaits those streams together or one by one, and hands a received number to
 * `WriteReceived`.
 */
#include "engine/commands/entity/CommandEntityCustomEvent.h"

#include "engine/entities/events/EntityAddonEventTrigger.h"

#include <optional>
#include <vector>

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
    // Read once, before any trigger answers, so that every entity gets the same number even if an
    // answer changes what the input reads.
    const int value = ValueInput.GetValue(&processor);
    for (const auto& trigger : GetTargetedAddons<EntityAddonEventTrigger>(processor)) {
        if (trigger) {  // the answer of an earlier one may have destroyed it
            trigger->RequestCustomEvent(EventName, value);
        }
    }
}

Host::Task<> CommandEntityCustomEvent::WaitAsync(SequenceProcessor& processor, Host::CancellationToken token) const {
    using Received = std::optional<int>;  // empty if the entity has gone before
    using Events = Host::Observable<Received>;
    const auto passes = Filter(processor);

    std::vector<Events> listening;
    for (const auto& trigger : GetTargetedAddons<EntityAddonEventTrigger>(processor)) {
        // The filter runs on the plain number, before it is wrapped. Destruction of the trigger
        // completes the stream, and `FirstOrAsync` then yields the empty default.
        listening.push_back(trigger->CustomEventRequestedAsObservable(EventName)
                                .Where(passes)
                                .Select([](int value) { return Received(value); })
                                .TakeUntilDestroyed(trigger.Get()));
    }
    Received received;
    if (ProcessMode == ProcessModeType::WaitAny) {
        // The merged stream completes only when all its sources have, so one destroyed entity does
        // not end the wait while another still listens.
        auto any = Events::Empty();
        for (const Events& events : listening) {
            any = any.Merge(events);
        }
        received = co_await any.FirstOrAsync(std::nullopt, token);
    } else {
        std::vector<Host::Task<Received>> waits;
        for (const Events& events : listening) {
            waits.push_back(events.FirstOrAsync(std::nullopt, token));
        }
        co_await Host::WhenAll(waits);
        // The index counts triggers, not targets. If the first of three targets has no trigger,
        // index 1 means the third target. An index out of range writes nothing, yet the wait still
        // lasts for all.
        if (TargetIndexEventOutput >= 0 && TargetIndexEventOutput < std::ssize(waits)) {
            received = waits[TargetIndexEventOutput].Result();
        }
    }
    if (received) {
        WriteReceived(processor, *received);
    }
}

}  // namespace Fennic::Velin
