/*
 * Holds a sequence by returning tasks that finish on a delay, a frame count, a signal, a button
 * press, an entity action or a scene layer change. Most `PlayAsync` methods hand their wait to
 * `SkippableTaskAsync` as a function of a token, and the wait must pass on that token, not the
 * outer one, to be skippable. `CommandWaitMenuClose` awaits its stream directly instead. Work that
 * follows a wait, such as clearing text windows, runs only when the wait ends without an
 * exception.
 */
#include "engine/commands/flow/WaitCommands.h"

#include "engine/core/EntityException.h"
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/entities/addons/EntityAddonActions.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {
namespace {

using CommandUtility::SkippableTaskAsync;
using Token = Host::CancellationToken;

Host::Task<> WaitForAwakeSignalAsync(Token token) {
    // The empty default lets the wait finish normally when the signal stream ends without a value.
    co_await VelinManager::Sequence()->AwakeWaitAsObservable().FirstOrAsync({}, std::move(token));
}

Host::Observable<Host::Unit> PressedInGame(UInput::TargetHandType hand, UInput::ButtonType button) {
    // The filter drops presses made while the game is not completely in view, so these can't end
    // the wait.
    return VelinEventHelper::WhereViewInGameCompletely(
        VelinManager::Inputs()->ButtonStatus(hand, button).ActivatedAsObservable());
}

}  // namespace

Host::Task<> CommandWaitTime::PlayAsync(SequenceProcessor& /*processor*/, Token token) {
    return SkippableTaskAsync([this](Token wait) { return Host::Delay(Duration.GetDuration(), std::move(wait)); },
                              std::move(token));
}

Host::Task<> CommandWaitFrame::PlayAsync(SequenceProcessor& /*processor*/, Token token) {
    return SkippableTaskAsync([this](Token wait) { return Host::Frames(FrameCount, std::move(wait)); },
                              std::move(token));
}

Host::Task<> CommandWaitAwake::PlayAsync(SequenceProcessor& processor, Token token) {
    co_await SkippableTaskAsync(WaitForAwakeSignalAsync, std::move(token));
    // Reached after a skipped wait too, so fast-forward also closes the windows.
    if (ClearTextOnAwake) {
        VelinManager::TextMessage()->RequestClearTextWindow(&processor);
    }
}

Host::Task<> CommandWaitInput::PlayAsync(SequenceProcessor& processor, Token token) {
    co_await SkippableTaskAsync([this](Token wait) { return WaitForPressAsync(std::move(wait)); }, std::move(token));
    if (ClearTextOnAwake) {
        VelinManager::TextMessage()->RequestClearTextWindow(&processor);
    }
}

Host::Task<> CommandWaitInput::WaitForPressAsync(Token token) const {
    bool isPressed = false;
    // Declared after `isPressed`, so it is destroyed first and the callback can't write to a flag
    // that is gone. Either button sets the same flag, which the loop below looks at once per
    // frame.
    const Host::Subscription listening = PressedInGame(TargetHand, ButtonToWait)
                                             .Merge(PressedInGame(TargetHandTwo, ButtonToWaitTwo))
                                             .Subscribe([&isPressed] { isPressed = true; });
    const Host::PlayTime time;
    float autoSeconds = 0;
    while (!isPressed) {
        // Any frame without auto-forward resets the count. With a limit of 0.5 and frames of 0.25
        // seconds, two counted frames in a row are enough, but one frame without auto-forward
        // between them starts the count again.
        autoSeconds = VelinManager::Sequence()->IsAutoForward() ? autoSeconds + time.FrameTime() : 0;
        if (InputAutoMode == InputAutoModeType::Timer && autoSeconds >= TimeWaitOnAutoMode) {
            break;
        }
        // Cancelling the token leaves the loop from here, and the subscription is released on the
        // way out.
        co_await Host::NextFrame(token);
    }
}

Host::Task<> CommandWaitEntityAction::PlayAsync(SequenceProcessor& processor, Token token) {
    return SkippableTaskAsync([&](Token wait) { return WaitForActionAsync(processor, std::move(wait)); },
                              std::move(token));
}

Host::Task<> CommandWaitEntityAction::WaitForActionAsync(const SequenceProcessor& processor, Token token) const {
    // The entity is looked up when the wait starts, so it must exist by then; one that appears
    // later is not picked up.
    const auto entity = ParamEntityTargetHelper::GetEntity(TargetEntity, &processor);
    if (!entity) {
        throw EntityTargetNotExistException(TargetEntity.ToText());
    }
    const auto actions = entity->GetAddon<EntityAddonActions>();
    if (!actions) {
        throw EntityAddonNotExistedException(entity, typeid(EntityAddonActions));
    }
    // A name takes precedence over the index: with the name "Open" and index 3 only "Open" counts,
    // and with an empty name action 3 does.
    const auto wanted = TargetActionName.empty() ? actions->CustomActionAsObservable(TargetActionIndex)
                                                 : actions->CustomActionAsObservable(TargetActionName);
    co_await wanted.FirstOrAsync({}, std::move(token));  // the wait also ends with the entity
}

Host::Task<> CommandWaitMenuClose::PlayAsync(SequenceProcessor& /*processor*/, Token token) {
    // Only a change to `InGame` counts, so moving from one menu layer to another keeps the
    // sequence waiting.
    co_await VelinManager::Screen()
        ->SystemSceneLayerInStartAsObservale()
        .Where([](SystemSceneLayerType layer) { return layer == SystemSceneLayerType::InGame; })
        .FirstAsync(std::move(token));
}

}  // namespace Fennic::Velin
