/*
 * Shows the answer panels of a choice by switching between prepared layouts and driving one
 * animator parameter. SetDeta picks and fills a layout, OpenAsync activates and animates it, and
 * CloseAsync plays the matching closing and hides the root. These three share m_transition, so
 * that a new step ends the one in progress, and m_targetPanelIndex, which ties a closing to its
 * opening. Picks of the panels reach m_onSelected only while m_isOpened is true.
 */
#include "game/investigation/choice/UISelectionView.h"

#include "game/devices/scene/time_limit/UITimerGauge.h"
#include "game/investigation/choice/SelectionDisplaySet.h"
#include "game/investigation/choice/UISelectionAnswerPanel.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Log.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::Selection {
namespace {

constexpr int FramesToStartAnimator = 2;
constexpr int FramesToRestorePanels = 4;
constexpr double AnimationSeconds = 1;

}  // namespace

void UISelectionView::OnCreated() {
    const auto isOpened = [this] { return m_isOpened; };
    for (const Panel& panel : m_panelList) {
        panel->OnSelectedAsObservable()
            .Where(isOpened)
            .Subscribe([this](int index) { m_onSelected.Publish(index); })
            .AddTo(this);
        panel->OnHoverEnteredAsObservable()
            .Subscribe([this](const Panel& hovered) { ReserveTouchesFor(hovered); })
            .AddTo(this);
        panel->OnHoverExitedAsObservable().Where(isOpened).Subscribe([this] { ReserveTouchesFor({}); }).AddTo(this);
    }
    Root()->SetActive(false);
}

/// Without a hovered panel, all of them take touches.
void UISelectionView::ReserveTouchesFor(const Panel& hovered) {
    // A hovered panel keeps its own state and only the others are turned off, so two hands cannot
    // press two panels at once. A null argument differs from each panel, which turns them all on
    // again.
    for (const Panel& panel : m_panelList) {
        if (panel != hovered) {
            panel->SetInteractable(!hovered);
        }
    }
}

void UISelectionView::SetIsOpened(bool isOpened) {
    m_isOpened = isOpened;
    for (const Panel& panel : m_panelList) {
        panel->SetSelectable(isOpened);
    }
}

// ---- Laying out ----

bool UISelectionView::SetDeta(const SelectionDisplaySet& data) {
    m_transition.Cancel();
    SetIsOpened(false);
    Root()->SetActive(false);

    // Entry 0 belongs to no opening, so the search skips it.
    const auto layouts = m_animationTargetPanels | std::views::drop(1);
    const auto layout = std::ranges::find(layouts, data.Answers().size(), [](auto& it) { return it.Panels.size(); });
    if (layout == layouts.end()) {
        Host::Log::Error(
            fmt::format("No layout has {} panels, which the selection set {} needs.", data.AnswerCount(), data.ID()),
            this);
        return false;
    }
    // Counted from the start of the full list, so the index is also the number of the opening.
    // Three answers that match entry 3 give Open3, and later 3 + 10 = 13, which is Close3.
    m_targetPanelIndex = static_cast<int>(layout - m_animationTargetPanels.begin());
    for (int place = 0; place < data.AnswerCount(); ++place) {
        layout->Panels[place]->Setup(data.Answers()[place].Data.TextID(), place + 1);
    }
    m_timerGauge->SetActive(data.HasTimeLimit());
    SetTimeLeft(1);
    return true;
}

void UISelectionView::SetTimeLeft(float rate) {
    m_timerGauge->SetRate(rate);
}

// ---- Opening and closing ----

Host::Task<> UISelectionView::OpenAsync(AnimationType type) {
    const auto run = m_transition.Start(Lifetime());
    m_targetPanelIndex = std::to_underlying(type);
    SetIsOpened(false);
    Root()->SetActive(true);
    for (const Panel& panel : m_panelList) {
        panel->SetActive(std::ranges::count(TargetPanels(), panel) > 0);
        panel->Open();
    }
    // The root has only just become active, so the animator gets two frames before its parameter
    // is set. A cancelled opening ends at one of these waits and never makes the panels
    // selectable.
    co_await Host::Frames(FramesToStartAnimator, run.Token());
    co_await PlayAnimationAsync(type, run.Token());
    SetIsOpened(true);
    m_onOpenAnimationEnded.Publish();
}

Host::Task<> UISelectionView::CloseAsync() {
    // A hidden view has nothing to animate, and in this case the end of a closing is not
    // published.
    if (!Root()->IsActiveSelf()) {
        co_return;
    }
    const auto run = m_transition.Start(Lifetime());
    SetIsOpened(false);
    co_await Host::Delay(m_waitDurationOnClose / 1000.0, run.Token());
    co_await PlayAnimationAsync(AnimationType{m_targetPanelIndex + ANIMATION_ID_CLOSE}, run.Token());
    for (const Panel& panel : TargetPanels()) {
        panel->OnClosed();
    }
    co_await Host::Frames(FramesToRestorePanels, run.Token());
    Root()->SetActive(false);
    m_onCloseAnimationEnded.Publish();
}

Host::Task<> UISelectionView::PlayAnimationAsync(AnimationType type, Host::CancellationToken token) {
    m_animator->Set(m_paramTransition, std::to_underlying(type));
    co_await Host::Frames(FramesToStartAnimator, token);
    // The wait is a fixed time and does not ask the animator, so a longer animation would still be
    // running when the caller goes on.
    co_await Host::Delay(AnimationSeconds, token);
}

}  // namespace Fennic::Solvane::UI::Selection
