// Waits that the player, or the story itself, can cut short. The command then goes on as if the wait was over:
//
//     co_await CommandUtility::SkippableTaskAsync(
//         [this](Host::CancellationToken token) { return Host::Delay(m_seconds, token); }, token);
//
// The last two functions pack flags into a number, the first flag in the lowest bit.
#pragma once

#include "host/frame/Task.h"

#include <functional>
#include <vector>

namespace Fennic::Velin::CommandUtility {

using Work = std::move_only_function<Host::Task<>(Host::CancellationToken)>;

/// Runs `work`, and ends early when `SequenceController::RequestForceCancelWait` is called.
Host::Task<> CancellableTaskAsync(Work work, Host::CancellationToken token);

/// Does the same, and also ends early when the player starts to skip. While the player is skipping, `work` is not even
/// started.
Host::Task<> SkippableTaskAsync(Work work, Host::CancellationToken token);

/// Waits while `test` returns true. Unlike `Host::WaitWhile` it tests at once, and may finish without waiting for a
/// frame.
Host::Task<> WaitWhileAsync(std::move_only_function<bool()> test, Host::CancellationToken token);

/// Waits for `task`. If anything but `token` has cancelled it, it counts as over, and the sequence goes on: its thing
/// may be gone, or a later order has taken over. If `token` fires, only the wait is cancelled, and `task` goes on.
Host::Task<> UntilOverAsync(Host::Task<> task, Host::CancellationToken token);

/// Returns `task` if `isWait` is true. Otherwise `task` continues by itself, and the returned task is already finished.
Host::Task<> WaitOrLetRun(Host::Task<> task, bool isWait);

/// Runs `undo` when the player leaves the game for the title or for another one. Commands need this for changes to what
/// all games share, such as the picture, the player's hands or the menu. Entities go back by themselves.
void WhenGameEnds(std::move_only_function<void()> undo);

/// The number holds 32 flags. Further flags are not stored, and are read as false.
int BoolListToInt(const std::vector<bool>& flags);
std::vector<bool> IntToBoolList(int flags, int max);

}  // namespace Fennic::Velin::CommandUtility
