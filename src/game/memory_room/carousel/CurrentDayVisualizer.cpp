/*
 * Swaps the panel of the old day for that of the new one. `VisualizeAsync` first hides the panels
 * one after another, then shows those entered for the requested day, and both steps take their
 * animation from the side on which the day came in. Each panel keeps its own run slot, so a later
 * call on it replaces the animation in progress.
 */
#include "game/memory_room/carousel/CurrentDayVisualizer.h"

#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

using enum HoverDirectionType;

void Validate(HoverDirectionType direction, const std::string& parameter) {
    if (direction != Middle && direction != RightToLeft && direction != LeftToRight) {
        throw Host::ArgumentOutOfRangeException(parameter, std::to_underlying(direction));
    }
}

// The panel that leaves is given the opposite direction to the one that arrives. For a day that
// comes `RightToLeft`, the old panel plays `m_rightInStateName` and the new one
// `m_leftOutStateName`.
HoverDirectionType Reversed(HoverDirectionType direction) {
    if (direction == Middle) {
        return Middle;
    }
    return direction == RightToLeft ? LeftToRight : RightToLeft;
}

}  // namespace

Host::Task<> CurrentDayViewer::ShowAsync(HoverDirectionType hoverEnteredDirectionType) {
    Validate(hoverEnteredDirectionType, "hoverEnteredDirectionType");
    const auto run = m_animating.Start(Lifetime());
    Self()->SetActive(true);
    // A day in the middle has no side to slide from, so the panel appears at once in its loop
    // state.
    if (hoverEnteredDirectionType == Middle) {
        m_animator->Play(m_loopStateName);
        co_return;
    }
    const bool isLeft = hoverEnteredDirectionType == RightToLeft;
    co_await PlayAnimationAsync(isLeft ? m_leftOutStateName : m_rightOutStateName, run.Token());
    co_await PlayAnimationAsync(m_loopStateName, run.Token());
}

Host::Task<> CurrentDayViewer::HideAsync(HoverDirectionType hoverExitedDirectionType) {
    // Leaves before a run is started. `VisualizeAsync` calls this for every panel, and those that
    // are already hidden cost no time.
    if (!IsActiveAndEnabled()) {
        co_return;
    }
    Validate(hoverExitedDirectionType, "hoverExitedDirectionType");
    const auto run = m_animating.Start(Lifetime());
    if (hoverExitedDirectionType != Middle) {
        const bool isLeft = hoverExitedDirectionType == RightToLeft;
        co_await PlayAnimationAsync(isLeft ? m_leftInStateName : m_rightInStateName, run.Token());
    }
    // Comes after the awaited animation, since an inactive panel would vanish before it had slid
    // in.
    Self()->SetActive(false);
}

Host::Task<> CurrentDayViewer::PlayAnimationAsync(const std::string& stateName, Host::CancellationToken token) const {
    return m_animator->PlayToEndAsync(stateName, {.layer = 0, .time = 0, .isPastEnd = true, .token = std::move(token)});
}

Host::Task<> CurrentDayVisualizer::VisualizeAsync(DayType dayType, HoverDirectionType hoverEnteredDirectionType) {
    // The new day is stored before the first wait, so a repeated request returns at once even
    // while the panels are still moving.
    if (std::exchange(m_currentDay, dayType) == dayType) {
        co_return;
    }
    for (const CurrentDayViewerParam& panel : m_currentDayViewerParamList) {
        co_await panel.m_viewer->HideAsync(Reversed(hoverEnteredDirectionType));
    }
    for (const CurrentDayViewerParam& panel : m_currentDayViewerParamList) {
        if (panel.m_day == dayType) {
            co_await panel.m_viewer->ShowAsync(hoverEnteredDirectionType);
        }
    }
}

}  // namespace Fennic::Solvane::MemoryRoom
