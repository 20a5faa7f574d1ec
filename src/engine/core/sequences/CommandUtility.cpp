/*
 * Runs the waits of commands and turns certain cancellations into a normal end. The first two
 * waits share `RunUntilAsync`, which gives the work a token linked to the caller's and to a
 * signal, and afterwards looks at which of the two fired. Only a cancellation that the caller did
 * not ask for is swallowed, so a stopped sequence still sees its own.
 */
#include "engine/core/sequences/CommandUtility.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

#include <algorithm>
#include <cstdint>

namespace Fennic::Velin::CommandUtility {
namespace {

constexpr int MaxFlags = 32;

Host::Task<> RunUntilAsync(Host::Observable<Host::Unit> signal, Work work, Host::CancellationToken token) {
    const Host::CancellationSource cutShort;
    // Subscribes before the work starts, so that a signal sent while `work` runs its first part is
    // not missed.
    const Host::Subscription listening = signal.Take(1).Subscribe([cutShort] { cutShort.Cancel(); });
    const auto linked = Host::CancellationSource::Linked(token, cutShort.Token());
    try {
        co_await work(linked.Token());
    } catch (const Host::CancelledException&) {
        // The caller's token comes first: if both have fired, the cancellation passes on. It also
        // passes on when neither has fired, because then the work was cancelled from within.
        if (token.IsCancelled() || !cutShort.IsCancelled()) {
            throw;
        }
    }
}

}  // namespace

Host::Task<> CancellableTaskAsync(Work work, Host::CancellationToken token) {
    return RunUntilAsync(VelinManager::Sequence()->ForceCancelWaitAsObservable(), std::move(work), std::move(token));
}

Host::Task<> SkippableTaskAsync(Work work, Host::CancellationToken token) {
    const auto& sequence = VelinManager::Sequence();
    // The signal reports only the start of a skip, so a skip already under way has to be tested
    // here.
    if (sequence->IsAnySkip()) {
        return {};
    }
    return RunUntilAsync(sequence->CancelOrSkipRequestedAsObservable(), std::move(work), std::move(token));
}

Host::Task<> WaitWhileAsync(std::move_only_function<bool()> test, Host::CancellationToken token) {
    // The test runs before it is moved into `WaitWhile`; if it is false, a finished task is
    // returned.
    return test() ? Host::WaitWhile(std::move(test), std::move(token)) : Host::Task<>();
}

Host::Task<> UntilOverAsync(Host::Task<> task, Host::CancellationToken token) {
    const auto waiting = Host::CancellationSource::Linked(token);
    const Host::Finally ended([&] { waiting.Cancel(); });
    // Never completes, so only `task` or the cancellation of `waiting` can end `WhenAny`. `ended`
    // cancels it on every way out, so it does not linger once `task` is done.
    const Host::TaskSource<> never;
    try {
        co_await Host::WhenAny(task, never.Async(waiting.Token()));
    } catch (const Host::CancelledException&) {
        // Throws only if the caller's token fired. Otherwise `task` itself was cancelled, which
        // counts as its end.
        token.ThrowIfCancelled();
    }
}

Host::Task<> WaitOrLetRun(Host::Task<> task, bool isWait) {
    if (isWait) {
        return task;
    }
    std::move(task).Forget();
    return {};
}

void WhenGameEnds(std::move_only_function<void()> undo) {
    const auto& events = VelinManager::Events();
    events->GameLifetime().Register(std::move(undo)).AddTo(events.Get());
}

int BoolListToInt(const std::vector<bool>& flags) {
    std::uint32_t packed = 0;
    for (int i = 0; i < std::min<int>(std::ssize(flags), MaxFlags); ++i) {
        // {true, false, true} gives 1 + 4 = 5. The shift is unsigned because the flag at index 31
        // lands in the sign bit, and the result is then negative.
        packed |= std::uint32_t{flags[i]} << i;
    }
    return static_cast<int>(packed);
}

std::vector<bool> IntToBoolList(int flags, int max) {
    if (max < 0) {
        throw Host::ArgumentOutOfRangeException("max", max);
    }
    std::vector<bool> list(max);
    // Stops at 32 because a shift by the full width of the number is undefined. With flags 5 and
    // max 4 the list is true, false, true, false.
    for (int i = 0; i < std::min(max, MaxFlags); ++i) {
        list[i] = static_cast<std::uint32_t>(flags) >> i & 1;
    }
    return list;
}

}  // namespace Fennic::Velin::CommandUtility
