// For commands whose author chooses whether the sequence waits for their effect:
//
//     return WaitOrForget(IsWait, FadeAsync(Duration));
//
// A forgotten task may outlive its command, so it has to take all that it needs by value.
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Velin {

/// Returns `task` if `isWait` is true. Otherwise it lets the task run on by itself, and returns a finished one.
inline Host::Task<> WaitOrForget(bool isWait, Host::Task<> task) {
    if (isWait) {
        return task;
    }
    std::move(task).Forget();
    return {};
}

}  // namespace Fennic::Velin
