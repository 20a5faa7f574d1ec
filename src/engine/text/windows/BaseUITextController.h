// A pool of text windows, and the questions that the input logic asks about those that are open. The windows are
// children of the controller, and rest at its origin. A derived class fills them:
//
//     const auto window = CreateWindow();
//     window->SetInitialState();
//     window->SetTextBody(text);
//     window->SkipBodyFade();
#pragma once

#include "engine/text/interface/BaseUIController.h"
#include "engine/text/windows/UITextWindow.h"
#include "foundation/core/PoolObjectContainer.h"

namespace Fennic::Velin {

class BaseUITextController : public BaseUIController {
    HOST_TYPE(BaseUITextController, BaseUIController, HOST_FIELD(m_prefabWindow), HOST_FIELD(m_windowReserves))

public:
    /// Makes the reserved windows, over as many frames as that takes.
    Host::Task<> InitializeAsync() override;

    /// Whether the windows obey the player's option to hide subtitles.
    virtual bool IsVisibilityAffectedByConfig() const = 0;

    /// Whether a press would advance the text. By default, whether the message controller waits for input.
    virtual bool IsWaitingForInput() const;

    // ---- Opening and closing ----

    /// Takes a window from the pool, or makes a new one.
    Host::Ref<UITextWindow> CreateWindow() { return m_poolWindows.Create(); }

    /// Each new window, before it is handed out for the first time.
    Host::Observable<Host::Ref<UITextWindow>> WindowInstantiatedAsObservable() const {
        return m_poolWindows.ObjectInstantiatedAsObservable();
    }

    /// Lets the window slide out. While the player skips, and before the engine is ready, it goes at once.
    static void RequestDisappearWindow(UITextWindow& window);
    void DisappearWindowsBySource(const Host::Identity& source);
    void DisappearAllWindows();

    // ---- Questions about the open windows, those on their way out included ----

    /// Answers a press of the advance button: whether the text may advance. While a text is being revealed the press
    /// completes it, and the answer is no.
    bool CheckContinue();

    bool HasAnyText() const { return IsAnyOpenWindow(&UITextWindow::IsActivePoolable); }
    bool HasVisibleText() const { return IsAnyOpenWindow(&UITextWindow::IsSubtitleVisible); }
    bool HasAnyFadingText() const { return IsAnyOpenWindow(&UITextWindow::IsBodyInFade); }
    bool HasAnyAppearingOrFadingText() const {
        return IsAnyOpenWindow(&UITextWindow::IsInAppear) || HasAnyFadingText();
    }

protected:
    /// The place for the derived controller's subscriptions. It runs before the first window is made.
    virtual void InternalInitialize() = 0;

private:
    void OnWindowInstantiated(const Host::Ref<UITextWindow>& window);
    Host::ScratchList<Host::Ref<UITextWindow>> OpenWindows() const;
    bool IsAnyOpenWindow(bool (UITextWindow::*question)() const) const;

    Host::Ref<UITextWindow> m_prefabWindow;
    int m_windowReserves = 4;  // how many windows are made in advance

    PoolObjectContainer<UITextWindow> m_poolWindows;
};

}  // namespace Fennic::Velin
