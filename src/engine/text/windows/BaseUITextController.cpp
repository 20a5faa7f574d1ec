/*
 * Sets up pooled text windows, closes them, and answers questions about those that are open.
 * Initialization connects the pool first and fills it last; from then on a window's input prompt
 * follows `IsAskingForInput`. Closing and the state queries work on the list from `OpenWindows`,
 * which is gathered anew from the pool for each call.
 */
#include "engine/text/windows/BaseUITextController.h"

#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Velin {

Host::Task<> BaseUITextController::InitializeAsync() {
    VelinManager::DisposeRequestedAsObservable().Subscribe([this] { m_poolWindows.Dispose(); }).AddTo(this);
    m_poolWindows.SetPrefab(m_prefabWindow);
    m_poolWindows.SetDefaultParentTransform(Place());
    // Must come before `ReserveAsync`, or the reserved windows would miss their setup.
    // `InternalInitialize` stands before it for the same reason: subscriptions made there see the
    // first window too.
    WindowInstantiatedAsObservable()
        .Subscribe([this](const Host::Ref<UITextWindow>& window) { OnWindowInstantiated(window); })
        .AddTo(this);
    InternalInitialize();
    co_await m_poolWindows.ReserveAsync(m_windowReserves);
}

void BaseUITextController::OnWindowInstantiated(const Host::Ref<UITextWindow>& window) {
    window->SetIsVisibilityAffectedByConfig(IsVisibilityAffectedByConfig());
    // Runs once per instance, not per use, so the subscriptions survive a return to the pool. They
    // end with the window, and this one also with the controller, whose state it reads.
    Host::Watch([this] { return IsAskingForInput(); })
        .TakeUntilDestroyed(this)
        .Subscribe([window](bool isAsking) { window->SetIsShowInput(isAsking); })
        .AddTo(window.Get());
    // Windows resting in the pool are left out.
    VelinManager::Interface()
        ->RotatorWarpedAsObservable()
        .Where([window] { return window->IsActivePoolable(); })
        .Subscribe([window] { window->OnWindowWarped(); })
        .AddTo(window.Get());
}

bool BaseUITextController::IsWaitingForInput() const {
    return VelinManager::TextMessage()->WaitingForInput();
}

// ---- Closing ----

void BaseUITextController::RequestDisappearWindow(UITextWindow& window) {
    // The order matters: the sequence controller is asked only once the engine is known to be
    // ready.
    if (!VelinManager::IsExistAndInitialized() || VelinManager::Sequence()->IsAnySkip()) {
        window.ForceDisappear();
    } else {
        window.RequestDisappear();
    }
}

void BaseUITextController::DisappearWindowsBySource(const Host::Identity& source) {
    for (const auto& window : OpenWindows()) {
        if (window->Source() == source) {
            RequestDisappearWindow(*window);
        }
    }
}

void BaseUITextController::DisappearAllWindows() {
    for (const auto& window : OpenWindows()) {
        RequestDisappearWindow(*window);
    }
}

// ---- Questions ----

bool BaseUITextController::CheckContinue() {
    const auto windows = OpenWindows();
    // For a click in frame 100, a window opened in frame 103 is newer and blocks the press, while
    // one opened in frame 100 does not.
    const auto isNewer = [pressedIn = VelinManager::Inputs()->FrameOfClick()](const auto& window) {
        return window->OpenedIn() > pressedIn;
    };
    if (!IsWaitingForInput() || std::ranges::any_of(windows, isNewer)) {
        return false;
    }
    bool wasComplete = true;
    // Goes through all windows without stopping at the first, so that one press completes every
    // text that is still being revealed.
    for (const auto& window : windows) {
        if (window->IsBodyInFade() || window->HasBodyJustEnded()) {
            window->SkipBodyFade();
            wasComplete = false;
        }
    }
    return wasComplete;
}

Host::ScratchList<Host::Ref<UITextWindow>> BaseUITextController::OpenWindows() const {
    Host::ScratchList<Host::Ref<UITextWindow>> open;
    // The pool's list can contain empty references, hence the check before the call.
    for (const auto& window : m_poolWindows.Instances()) {
        if (window && window->IsActivePoolable()) {
            open.push_back(window);
        }
    }
    return open;
}

bool BaseUITextController::IsAnyOpenWindow(bool (UITextWindow::*question)() const) const {
    return std::ranges::any_of(OpenWindows(), [&](const auto& window) { return std::invoke(question, *window); });
}

}  // namespace Fennic::Velin
