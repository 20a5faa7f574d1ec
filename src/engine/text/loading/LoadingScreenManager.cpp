/*
 * Turns changes of the busy level into a single running routine that shows and hides the selected
 * presentation. The routine decides only when a screen is visible; which screen, and in which
 * variant, comes from two reactive indices that the storyline sets through `SetPattern`.
 * Visibility and screen index meet in `CheckVisibility`, so a node change during a load swaps the
 * screen at once.
 */
#include "engine/text/loading/LoadingScreenManager.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/ParamStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/text/loading/DataSequenceLoadingPattern.h"
#include "engine/text/loading/UILoadingScreens.h"
#include "foundation/core/ReserveScope.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin::Velface {
namespace {

constexpr Host::DelayOptions InRealTime{.isUnscaled = true};

bool IsLoading() {
    return VelinManager::Busy()->IsBusyPriorityGreaterOrEqual(BusyPriorityType::BaseRoutine);
}

}  // namespace

// ---- Its life ----

void LoadingScreenManager::OnAwakeSingleton() {
    // Building the map now makes a repeated sequence index throw here, not at the first lookup.
    _data->MakeDictionary();
}

void LoadingScreenManager::OnStarted() {
    StartPresentations();
    VelinManager::Busy()
        ->BusyPriorityChangedAsObservable()
        .Where([this](BusyPriorityType level) { return level != BusyPriorityType::Nothing && !m_isInRoutine; })
        .Subscribe([this] { MainRoutineAsync(Lifetime()).Forget(); })
        .AddTo(this);
    VelinManager::InitializeRequestedAsObservable().Subscribe([this] { OnVelinStart(); }).AddTo(this);
}

void LoadingScreenManager::StartPresentations() {
    SetVisible(false);
    // `SetVisible` has just applied the current index, so only later changes matter. The pattern
    // subscription below does not skip, so each presentation gets its current variant right after
    // `OnParentStart`.
    m_reactiveIndexLoadingScreen.SkipCurrent().Subscribe([this] { CheckVisibility(); }).AddTo(this);
    for (const auto& screen : _loadingScreens) {
        if (screen) {
            screen->OnParentStart();
            m_reactiveIndexLoadingPattern.Subscribe([screen](int index) { screen->OnPatternChanged(index); })
                .AddTo(screen.Get());
        }
    }
}

void LoadingScreenManager::OnVelinStart() {
    SetPattern(_data->DefaultPattern());
    VelinManager::Storyline()
        ->OnBeforeInitialLoadAsObservable()
        .Subscribe([this](const std::shared_ptr<ParamStoryline>& node) {
            SetPattern(_data->GetParameterOrDefault(node->SequenceIndex));
        })
        .AddTo(this);
}

void LoadingScreenManager::OnFrame() {
    // A screen that is shown through `SetVisible` outside the routine gets no updates.
    if (m_isInRoutine && m_isVisible) {
        OnRoutineUpdate();
    }
}

// ---- Presentations ----

void LoadingScreenManager::SetVisible(bool isVisible) {
    m_isVisible = isVisible;
    CheckVisibility();
}

void LoadingScreenManager::SetPattern(const ParamLoadingScreenPattern& pattern) {
    SetScreenIndex(pattern.IndexScreen);
    m_reactiveIndexLoadingPattern.Set(pattern.IndexPattern);
}

void LoadingScreenManager::CheckVisibility() {
    for (int i = 0; i < std::ssize(_loadingScreens); ++i) {
        if (const auto& screen = _loadingScreens[i]) {
            screen->SetVisible(m_isVisible && i == m_reactiveIndexLoadingScreen.Value());
        }
    }
}

void LoadingScreenManager::OnRoutineUpdate() {
    const int index = m_reactiveIndexLoadingScreen.Value();
    if (index >= 0 && index < std::ssize(_loadingScreens) && _loadingScreens[index]) {
        _loadingScreens[index]->OnRoutineUpdate();
    }
}

// ---- Following the busy lock ----

Host::Task<> LoadingScreenManager::MainRoutineAsync(Host::CancellationToken token) {
    m_isInRoutine = true;
    const Host::Finally end([this] { m_isInRoutine = false; });
    do {
        co_await Host::Delay(_delayToShow, token, InRealTime);
        // If nothing is busy after the delay, a load that follows closely still counts as the same
        // phase. With the default times, a load at 1.3 s shows the screen at once, without a
        // second delay; if none begins by about 1.5 s, the routine ends without showing it.
        if (VelinManager::Busy()->IsAnyBusy() || !co_await ThrottleBusyAsync(token)) {
            co_await ShowWhileBusyAsync(token);
        }
    } while (IsLoading());  // the next load may begin inside the call that ends this one
}

// A change of the busy level starts the routine, unless it runs already. So the level is released before the routine
// ends.
Host::Task<> LoadingScreenManager::ShowWhileBusyAsync(Host::CancellationToken token) {
    // `LoadingScreen` has to rank below `BaseRoutine`, or this reservation would itself count as
    // loading and the loop below would not end. It is declared before `hide`, so the screen is
    // hidden before the level is released.
    const ReserveScope busy(VelinManager::Busy()->CreateToken(BusyPriorityType::LoadingScreen, this));
    const Host::Finally hide([this] { SetVisible(false); });
    SetVisible(true);
    co_await Host::Delay(_delayToHide, token, InRealTime);
    while (IsLoading()) {
        co_await VelinManager::Busy()->WaitBusyAsync(BusyPriorityType::BaseRoutine, token);
        // The result is not needed, because the loop condition reads the level again. A load that
        // begins after 0.3 quiet seconds ends this wait early, and the next wait counts from zero.
        co_await ThrottleBusyAsync(token);
    }
}

Host::Task<bool> LoadingScreenManager::ThrottleBusyAsync(Host::CancellationToken token) const {
    for (float quiet = 0; !IsLoading();) {
        co_await Host::NextFrame(token);
        quiet += Host::Clock::UnscaledFrameTime();
        if (quiet >= _durationWaitingBusy) {
            co_return true;
        }
    }
    co_return false;
}

}  // namespace Fennic::Velin::Velface
