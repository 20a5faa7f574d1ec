// Runs slow work that uses no objects of the game, such as reading a file, on another thread:
//
//     const auto bytes = co_await Host::OnWorker([path] { return ReadBytes(path); }, token);
//
// Its exceptions reach whoever awaits it. For many small pieces of work within one frame, use jobs; see Jobs.h.
#pragma once

#include "host/frame/Task.h"

namespace Host {

namespace Tasks {
Task<> RunOnWorker(std::move_only_function<void()> work, CancellationToken token);
}

/// The task ends at the first `Update` point after the work is done, in a later frame. The work is never interrupted:
/// if the token fires meanwhile, its result is dropped.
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

/// For tests: blocks until all such work is done. Tasks that await it continue in the next frame.
void FinishWork();

}  // namespace Host
