// The base of controllers that show text windows. It manages a pool of windows, and provides the state of the open ones
// to the input logic. The windows are children of the controller, and are shown at its origin. A derived class fills
// them:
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
    /// Creates the reserved windows. This can take several frames.
    Host::Task<> InitializeAsync() override;

    /// Whether the player's option to hide subtitles applies to the windows.
    virtual bool IsVisibilityAffectedByConfig() const = 0;

    /// Whether pressing the advance button would advance the text. By default, whether the message controller waits for
    /// input.
    virtual bool IsWaitingForInput() const;

    /// Whether the windows ask for a press of the advance button.
    virtual bool IsAskingForInput() const { return IsWaitingForInput(); }

    // ---- Opening and closing ----

    /// Takes a window from the pool, or creates a new one.
    Host::Ref<UITextWindow> CreateWindow() { return m_poolWindows.Create(); }

    /// Publishes each new window, before it is used for the first time.
    Host::Observable<Host::Ref<UITextWindow>> WindowInstantiatedAsObservable() const {
        return m_poolWindows.ObjectInstantiatedAsObservable();
    }

    /// Lets the window slide out. While the player skips, and before the engine is ready, it disappears at once.
    static void RequestDisappearWindow(UITextWindow& window);
    void DisappearWindowsBySource(const Host::Identity& source);
    void DisappearAllWindows();

    // ---- The state of the open windows, including those that are disappearing ----

    /// Handles a press of the advance button, and returns whether the story may advance. While a text is being
    /// revealed, and for a moment after that, the press completes the text instead, and the result is false. A press
    /// that began before a text was opened is not meant for it: it changes nothing, and the result is false.
    bool CheckContinue();

    bool HasAnyText() const { return IsAnyOpenWindow(&UITextWindow::IsActivePoolable); }
    bool HasVisibleText() const { return IsAnyOpenWindow(&UITextWindow::IsSubtitleVisible); }
    bool HasAnyFadingText() const { return IsAnyOpenWindow(&UITextWindow::IsBodyInFade); }
    bool HasAnyAppearingOrFadingText() const {
        return IsAnyOpenWindow(&UITextWindow::IsInAppear) || HasAnyFadingText();
    }

protected:
    /// Called before the first window is created. Derived controllers subscribe to events here.
    virtual void InternalInitialize() = 0;

private:
    void OnWindowInstantiated(const Host::Ref<UITextWindow>& window);
    Host::ScratchList<Host::Ref<UITextWindow>> OpenWindows() const;
    bool IsAnyOpenWindow(bool (UITextWindow::*question)() const) const;

    Host::Ref<UITextWindow> m_prefabWindow;
    int m_windowReserves = 4;  // number of windows that are created in advance

    PoolObjectContainer<UITextWindow> m_poolWindows;
};

}  // namespace Fennic::Velin
