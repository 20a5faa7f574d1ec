// Waits that the player, or the story itself, can cut short. The command then goes on as if the wait was over:
//
//     co_await CommandUtility::SkippableTaskAsync(
//         [this](Host::CancellationToken token) { return Host::Delay(m_seconds, token); }, token);
//
// Also: flags packed into a number, the first in the lowest bit.
#pragma once

#include "host/frame/Task.h"

#include <functional>
#include <vector>

namespace Fennic::Velin::CommandUtility {

using Work = std::move_only_function<Host::Task<>(Host::CancellationToken)>;

/// Ends when somebody asks the `SequenceController` to cut waits short.
Host::Task<> CancellableTaskAsync(Work work, Host::CancellationToken token);

/// Ends when the player begins to skip, too. While he skips, the work does not begin at all.
Host::Task<> SkippableTaskAsync(Work work, Host::CancellationToken token);

/// Waits while `test` holds. Unlike `Host::WaitWhile` it tests inside the call first, and so may take no frame.
Host::Task<> WaitWhileAsync(std::move_only_function<bool()> test, Host::CancellationToken token);

/// Returns `task` if the command is to wait for it. Otherwise it runs on by itself, and the result is finished.
Host::Task<> WaitOrLetRun(Host::Task<> task, bool isWait);

/// Runs `undo` when the player leaves the game for the title or for another one. Whatever a command changes beyond the
/// end of its sequence needs this.
void WhenGameEnds(std::move_only_function<void()> undo);

/// The number holds 32 flags: others are left out, and read as false.
int BoolListToInt(const std::vector<bool>& flags);
std::vector<bool> IntToBoolList(int flags, int max);

}  // namespace Fennic::Velin::CommandUtility
