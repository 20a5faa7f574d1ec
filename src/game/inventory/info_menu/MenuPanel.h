// One of the info menu's three touch buttons. It asks the menu to open its window, looks pushed while the window is
// open, and shows a mark while the panel is locked. Only `MainMenuController` calls it.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <string>

namespace Host {
class StateAnimator;
}

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::UI::InfoMenu {

class BaseMainMenuWindow;

HOST_ENUM(WindowType, NotApplicable, Archive, ProbeLog, Status)
HOST_ENUM(LockState, Opened, TemporaryLocked, PermanentlyLocked)

class IMenuPanel {
public:
    virtual ~IMenuPanel() = default;
    virtual WindowType GetWindowType() const = 0;

    /// Published when the panel asks the menu to open its window.
    virtual Host::Observable<WindowType> OnWindowOpenedAsObservable() const = 0;

    /// Starts to follow the touch button and the window, and closes the window.
    virtual void Initialize() = 0;

    /// Asks the menu to open the window, unless it is open or the panel is locked.
    virtual void TryOpenWindow() = 0;

    virtual Host::Task<> OpenWindowAsync(bool isForce, Host::CancellationToken token) = 0;
    virtual Host::Task<> CloseWindowAsync(bool isForce, Host::CancellationToken token) = 0;

    /// Switches the touch button on or off. Switching it off ends a touch that is in progress. The button of a locked
    /// panel stays off.
    virtual void UpdateInteractability(bool isInteractable) = 0;
};

class MenuPanel final : public Host::Component, public IMenuPanel {
    HOST_TYPE(MenuPanel, Host::Component, HOST_FIELD(m_interactable), HOST_FIELD(m_mainMenuWindow),
              HOST_FIELD(m_windowType), HOST_FIELD(m_lockRendererObject), HOST_FIELD(m_openCloseAnimator),
              HOST_FIELD(m_normalToPushedStateName), HOST_FIELD(m_pushedToNormalStateName), HOST_FIELD(m_openSound))

public:
    WindowType GetWindowType() const override { return m_windowType; }
    Host::Observable<WindowType> OnWindowOpenedAsObservable() const override { return m_windowOpenedSubject; }
    void Initialize() override;
    void TryOpenWindow() override;
    Host::Task<> OpenWindowAsync(bool isForce, Host::CancellationToken token) override;
    Host::Task<> CloseWindowAsync(bool isForce, Host::CancellationToken token) override;
    void UpdateInteractability(bool isInteractable) override;

    bool IsWindowOpen() const;

    // ---- Locks. The two flags take effect at the next `UpdateLockState` ----

    void UpdatePermanentlyLockState(bool isLocked) { m_isPermanentlyLocked = isLocked; }
    void UpdateTemporaryLockState(bool isLocked) { m_isTemporaryLocked = isLocked; }

    /// Sets the lock state. The permanent lock wins over the temporary one, and that over `requested`.
    void UpdateLockState(LockState requested);
    LockState GetLockState() const { return m_lockState; }

private:
    void ShowPushed(bool isPushed);

    Host::Ref<Interaction::CustomDirect::CustomDirectInteractable> m_interactable;
    Host::Ref<BaseMainMenuWindow> m_mainMenuWindow;  // a panel without one is permanently locked
    WindowType m_windowType = WindowType::NotApplicable;
    Host::Ref<Host::SceneObject> m_lockRendererObject;
    Host::Ref<Host::StateAnimator> m_openCloseAnimator;
    std::string m_normalToPushedStateName = "Push_MMN_Panel_Normal_To_Select";
    std::string m_pushedToNormalStateName = "Push_MMN_Panel_Select_To_Normal";
    Host::Ref<FNSound::FNSSource> m_openSound;  // plays when the window has opened

    LockState m_lockState = LockState::Opened;
    bool m_isPermanentlyLocked = false;
    bool m_isTemporaryLocked = false;
    Host::Subject<WindowType> m_windowOpenedSubject;
};

}  // namespace Fennic::Solvane::UI::InfoMenu
