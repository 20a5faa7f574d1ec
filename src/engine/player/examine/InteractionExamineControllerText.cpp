// The examine controller's text channel: a text waits until the player presses, skips, or auto mode moves on.
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/examine/UIExamineController.h"
#include "engine/state/StorylineController.h"
#include "engine/text/interface/VelinInterface.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {
namespace {

/// The seconds for which a complete text stays in auto mode.
constexpr float AutoProgressSeconds = 0.5f;

// If the interface, its examine part or the windows do not exist, no text counts as appearing, and
// the auto mode timer may run.
bool IsTextStillAppearing() {
    const auto& rig = VelinManager::Interface();
    const auto windows = rig && rig->Examine() ? rig->Examine()->TextWindows() : nullptr;
    return windows && windows->HasAnyAppearingOrFadingText();
}

}  // namespace

// A reset of temporary changes closes the text even if none is waiting, while a cancel or skip
// request only acts on a waiting one.
void InteractionExamineController::FollowTextChannel() {
    VelinManager::Storyline()
        ->OnResetTemporaryChangesRequestedAsObservable()
        .Subscribe([this] { CloseText(); })
        .AddTo(this);
    VelinManager::Sequence()
        ->CancelOrSkipRequestedAsObservable()
        .Subscribe([this] { RequestReleaseWaitingForTextInput(); })
        .AddTo(this);
    VelinUpdateAsObservable().Subscribe([this] { UpdateAutoProgress(); }).AddTo(this);
}

void InteractionExamineController::RequestReleaseWaitingForTextInput() {
    if (m_waitingForTextInput) {
        CloseText();
    }
}

void InteractionExamineController::CloseText() {
    // Clearing the flag is what ends the wait in `WaitTextAsync`; the request only tells the
    // windows to close.
    m_waitingForTextInput = false;
    RequestExamineTextClose();
}

void InteractionExamineController::UpdateAutoProgress() {
    const bool isCounting = m_waitingForTextInput && VelinManager::Sequence()->IsAutoForward() &&
                            VelinEventHelper::IsViewed(SystemSceneLayerType::InGame) && !IsTextStillAppearing();
    // Any frame that fails a condition sets the time back to 0, so the half second must be
    // uninterrupted. With frames of 0.25 seconds, the text closes in the second one.
    _timeTextCompleted = isCounting ? _timeTextCompleted + Host::Clock::FrameTime() : 0;
    if (_timeTextCompleted >= AutoProgressSeconds) {
        _timeTextCompleted = 0;
        CloseText();
    }
}

Host::Task<> InteractionExamineController::WaitTextAsync(Host::CancellationToken token) {
    const auto sequences = VelinManager::Sequence();
    if (sequences->IsHardSkip()) {
        co_return;
    }
    try {
        while (sequences->IsFastForward()) {
            // Time left over is kept for the next text, so that long frames do not slow down
            // fast-forwarding. After one frame of 0.1 seconds, this text takes about 0.033 and
            // leaves 0.067, and the next text closes without waiting.
            if (_timeSinceFastForward >= TimerMaxTextSoftSkip) {
                _timeSinceFastForward -= TimerMaxTextSoftSkip;
                RequestExamineTextClose();
                co_return;
            }
            _timeSinceFastForward += Host::Clock::FrameTime();
            co_await Host::NextFrame(token);
        }
        // Also reached when fast-forwarding stops during the loop; the text then waits for the
        // player. The flag must be set before `WaitWhile`, which would otherwise end at once.
        m_waitingForTextInput = true;
        co_await Host::WaitWhile([this] { return m_waitingForTextInput; }, token);
    } catch (const Host::CancelledException&) {
        // Covers both waits above. The exception is passed on so that the caller stops too.
        CloseText();
        throw;
    }
}

}  // namespace Fennic::Velin
