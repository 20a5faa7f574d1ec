// Slow work that needs no objects of the game, such as reading a file, on a thread of its own:
//
//     const auto bytes = co_await Host::OnWorker([path] { return ReadBytes(path); }, token);
//
// Its exceptions reach whoever awaits it. Many small pieces for the same frame are jobs; see Jobs.h.
#pragma once

#include "host/frame/Task.h"

namespace Host {

namespace Tasks {
Task<> RunOnWorker(std::move_only_function<void()> work, CancellationToken token);
}

/// Whoever awaits it goes on at the first pass of `Update` after the work, but in a later frame. The work is never cut
/// short: when the token fires meanwhile, its result is dropped.
template <class Function>
Task<std::invoke_result_t<Function&>> OnWorker(Function function, CancellationToken token = {}) {
    using Result = std::invoke_result_t<Function&>;
    if constexpr (std::is_void_v<Result>) {
        co_await Tasks::RunOnWorker([&] { function(); }, std::move(token));
    } else {
        std::optional<Result> result;
        co_await Tasks::RunOnWorker([&] { result.emplace(function()); }, std::move(token));
        co_return std::move(*result);
    }
}

/// For tests: waits until all work of that kind is done. Whoever awaits it goes on in the next frame.
void FinishWork();

}  // namespace Host
