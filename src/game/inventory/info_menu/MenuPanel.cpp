/*
 * Turns a touch into a request: the button publishes the window type, and the window opens only
 * when a caller then runs `OpenWindowAsync`. The pushed look isn't set by the open and close calls
 * but follows the window's own state through a watch. One lock state, worked out from two flags
 * and a request, gates both the request and the button.
 */
#include "game/inventory/info_menu/MenuPanel.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/inventory/info_menu/BaseMainMenuWindow.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::UI::InfoMenu {

void MenuPanel::Initialize() {
    m_interactable->OnPressEnteredAsObservable().Subscribe([this] { TryOpenWindow(); }).AddTo(this);
    CloseWindowAsync(true, Lifetime()).Forget();
    Host::Watch([this] { return IsWindowOpen(); }).Subscribe([this](bool isOpen) { ShowPushed(isOpen); }).AddTo(this);
}

bool MenuPanel::IsWindowOpen() const {
    return m_mainMenuWindow && m_mainMenuWindow->IsOpen();
}

void MenuPanel::TryOpenWindow() {
    if (!IsWindowOpen() && m_lockState == LockState::Opened) {
        m_windowOpenedSubject.Publish(m_windowType);
    }
}

Host::Task<> MenuPanel::OpenWindowAsync(bool isForce, Host::CancellationToken token) {
    // A panel without a window hands back an empty task, so callers need no check of their own.
    return m_mainMenuWindow ? m_mainMenuWindow->OpenAsync(isForce, std::move(token)) : Host::Task<>();
}

Host::Task<> MenuPanel::CloseWindowAsync(bool isForce, Host::CancellationToken token) {
    return m_mainMenuWindow ? m_mainMenuWindow->CloseAsync(isForce, std::move(token)) : Host::Task<>();
}

void MenuPanel::UpdateInteractability(bool isInteractable) {
    const bool isOn = isInteractable && m_lockState == LockState::Opened;
    if (!isOn) {
        m_interactable->ForceCancelInteract();
    }
    m_interactable->UpdateInteractAbility(isOn);
}

void MenuPanel::UpdateLockState(LockState requested) {
    // With only the temporary flag set, a request for `Opened` gives `TemporaryLocked`. Without a
    // window the result is `PermanentlyLocked`, whatever the flags say.
    m_lockState = m_isPermanentlyLocked || !m_mainMenuWindow ? LockState::PermanentlyLocked
                  : m_isTemporaryLocked                      ? LockState::TemporaryLocked
                                                             : requested;
    m_lockRendererObject->SetActive(m_lockState != LockState::Opened);
    // The lock state must be set by now, because this call reads it: a locked panel's button goes
    // off despite the `true`.
    UpdateInteractability(true);
}

// A panel that is hidden needs no animation: its chart begins anew when it is shown.
void MenuPanel::ShowPushed(bool isPushed) {
    if (!IsActiveAndEnabled()) {
        return;
    }
    if (isPushed) {
        m_openSound->PlaySound();
    }
    m_openCloseAnimator->Play(isPushed ? m_normalToPushedStateName : m_pushedToNormalStateName);
}

}  // namespace Fennic::Solvane::UI::InfoMenu
