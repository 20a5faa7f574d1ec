// The base of the info menu's windows. A window's override calls the base and adds its own work before or after it:
//
//     Host::Task<> MapWindow::OpenAsync(bool isForce, Host::CancellationToken token) {
//         DrawMap();
//         co_await BaseMainMenuWindow::OpenAsync(isForce, token);
//     }
//
// A window refuses to open by not calling the base. Author its object active, and let `m_content` be a child of it.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::UI::InfoMenu {

class MainMenuController;

class BaseMainMenuWindow : public Host::Component {
    HOST_TYPE(BaseMainMenuWindow, Host::Component, HOST_FIELD(m_content), HOST_FIELD(m_openCloseAnimator),
              HOST_FIELD(m_openStateName), HOST_FIELD(m_closeStateName), HOST_FIELD(m_mainMenuController))

public:
    /// True from the end of the opening to the end of the closing.
    bool IsOpen() const { return m_isOpen; }

    /// Runs once, when the engine is ready. From then on the window closes at once whenever the menu does.
    virtual void Initialize();

    /// With `isForce` both skip the animation and complete at once. If they are cancelled, the content stays shown and
    /// `IsOpen` does not change.
    virtual Host::Task<> OpenAsync(bool isForce, Host::CancellationToken token);
    virtual Host::Task<> CloseAsync(bool isForce, Host::CancellationToken token);

protected:
    BaseMainMenuWindow() = default;

    /// Waits for the engine, and then initialises and closes the window. A derived window may override this with its
    /// own start-up.
    void OnCreated() override;

    /// Plays the state to its end, and waits one more frame. Completes at once for an empty name.
    Host::Task<> PlayAnimationAsync(std::string stateName, Host::CancellationToken token);

    Host::Ref<Host::SceneObject> m_content;  // shown while the window is open
    Host::Ref<Host::StateAnimator> m_openCloseAnimator;
    std::string m_openStateName;  // this and the next may be empty for no animation
    std::string m_closeStateName;
    Host::Ref<MainMenuController> m_mainMenuController;

private:
    bool m_isOpen = false;
};

}  // namespace Fennic::Solvane::UI::InfoMenu
