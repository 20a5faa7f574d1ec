/*
 * Ties the panels and the timer of a choice to the mode of the selection controller. Focus opens
 * the view and starts the timer, and any other mode dismisses both. A pick closes the view first
 * and completes the choice after a pause, whereas running out of time completes it at once with no
 * answer. Opening and closing run under tokens from `m_flow`, which Dismiss cancels.
 * InitializeAsync makes the subscriptions, so nothing happens before it.
 */
#include "game/investigation/choice/UISelectionController.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/StorylineController.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/TextMessageController.h"
#include "engine/text/windows/UITextController.h"
#include "game/investigation/choice/GraphInteractionController.h"
#include "game/investigation/choice/UISelectionView.h"
#include "game/menus/MenuFeedback.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::UI::Selection {
namespace {

using Velin::InteractionProcessMode;
using Velin::VelinManager;

constexpr int NoAnswer = GraphInteractionController::DEFAULT_INDEX;
constexpr double SecondsAfterClosing = 0.5;

}  // namespace

/// Empty once the engine has closed.
const Host::Ref<Velin::BaseInteractionSelectionController>& UISelectionController::Choices() {
    return VelinManager::Interaction()->Selection();
}

// A choice also ends by its time limit, by a hard skip, and with a sequence that is cancelled.
Host::Task<> UISelectionController::InitializeAsync() {
    Choices()
        ->ModeChangedAsObservable()
        .Subscribe([this](InteractionProcessMode mode) {
            if (mode == InteractionProcessMode::Focused) {
                OpenAsync().Forget();
            } else {
                Dismiss();
            }
        })
        .AddTo(this);
    // This can arrive while no choice is open, so Dismiss must tolerate having nothing to close.
    VelinManager::Storyline()
        ->OnAfterStorylineSceneAnyStatusAsObservable()
        .Subscribe([this] { Dismiss(); })
        .AddTo(this);
    FollowViewAndTimer();
    return {};
}

void UISelectionController::FollowViewAndTimer() {
    // One condition guards picks, gauge and time-up alike, so none of them counts before the view
    // is open or once the choice has lost focus.
    const auto canAnswer = [this] { return CanAnswer(); };
    m_view->OnSelectedAsObservable().Where(canAnswer).Subscribe([this](int index) { Pick(index); }).AddTo(this);
    m_timer.OnUpdatedAsObservable()
        .Where(canAnswer)
        .Subscribe([this](float rate) { m_view->SetTimeLeft(1 - rate); })
        .AddTo(this);
    m_timer.OnTimeupAsObservable()
        .Where(canAnswer)
        .Subscribe([] { Choices()->RequestSelectionComplete(NoAnswer); })
        .AddTo(this);
}

bool UISelectionController::CanAnswer() const {
    return m_view->IsOpened() && Choices() && Choices()->IsInFocus() &&
           Velin::VelinEventHelper::IsViewedCompletely(Velin::SystemSceneLayerType::InGame);
}

void UISelectionController::OnFrame() {
    m_timer.Update(m_playTime.FrameTime());
}

// ---- Opening ----

Host::Task<> UISelectionController::OpenAsync() {
    const auto run = m_flow.Start(Lifetime());
    // The cast throws if the current set is of another type. It relies on
    // GraphInteractionController, which makes a SelectionDisplaySet the current set.
    const auto& shown = dynamic_cast<const SelectionDisplaySet&>(*Choices()->CurrentSet());
    const bool hasLayout = m_view->SetDeta(shown);
    if (hasLayout) {
        PlayMenuCue(SE_OPEN);
        // The limit runs from here, so the waits below and the opening of the panels use up part
        // of it.
        m_timer.StartTimer(shown.TimeLimit());
    }
    // Even a choice without a layout waits a frame, which keeps its completion out of the mode
    // notification that started this method.
    co_await Host::NextFrame(run.Token());
    if (!hasLayout) {
        co_return Choices()->RequestSelectionComplete(NoAnswer);
    }
    co_await Velin::CommandUtility::WaitWhileAsync(
        [] { return VelinManager::Interface()->TextWindows()->HasAnyFadingText(); }, run.Token());
    // Both reservations are held under `this`, the key with which Dismiss cancels them. They come
    // after the waits, so a run cancelled there reserves nothing.
    VelinManager::Interface()->ReserveIgnorePitch(this);
    VelinManager::Interface()->ReserveAiming(this);
    co_await m_view->OpenWithTargetPanelAsync();
}

// ---- Closing ----

void UISelectionController::Pick(int displayIndex) {
    // Only stores the pick; CloseAsync completes the choice with it once the panels have closed.
    Choices()->SelectIndex(displayIndex);
    OnSelected();
}

void UISelectionController::OnSelected() {
    CloseAsync().Forget();
}

// Completing the choice dismisses it, which stops the timer and frees the pitch.
Host::Task<> UISelectionController::CloseAsync() {
    const auto run = m_flow.Start(Lifetime());
    co_await m_view->CloseAsync();
    VelinManager::TextMessage()->RequestClearAllTextWindow();
    co_await Host::Delay(SecondsAfterClosing, run.Token());
    // Tested again because the engine may have closed during the delay.
    if (Choices()) {
        Choices()->RequestSelectionCompleteWithCurrent();
    }
}

void UISelectionController::StopAll() {
    // Cancelled before the view closes, so that an OpenAsync still waiting for text to fade cannot
    // open the panels afterwards.
    m_flow.Cancel();
    m_view->CloseAsync().Forget();
}

// After a pick this runs too, once the choice completes, so the view is then asked to close a
// second time.
void UISelectionController::Dismiss() {
    StopAll();
    m_timer.Disable(0);
    VelinManager::Interface()->CancelIgnorePitch(this);
    VelinManager::Interface()->CancelAiming(this);
}

}  // namespace Fennic::Solvane::UI::Selection
