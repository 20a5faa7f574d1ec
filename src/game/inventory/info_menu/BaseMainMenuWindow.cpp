/*
 * Shows and hides a window's content, with an optional animation in between, and records whether
 * it is open. Start-up waits for the engine, then runs `Initialize`, which ties the window to the
 * menu's closing, and forces a first close.
 */
#include "game/inventory/info_menu/BaseMainMenuWindow.h"

#include "engine/core/hub/VelinManager.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::InfoMenu {

void BaseMainMenuWindow::OnCreated() {
    Velin::VelinManager::InitializeCompletedAsObservable()
        .Subscribe([this] {
            // Both calls are virtual, so a derived window's overrides run here.
            Initialize();
            CloseAsync(true, Lifetime()).Forget();
        })
        .AddTo(this);
}

void BaseMainMenuWindow::Initialize() {
    m_mainMenuController->BeforeClosed().Subscribe([this] { CloseAsync(true, Lifetime()).Forget(); }).AddTo(this);
}

Host::Task<> BaseMainMenuWindow::OpenAsync(bool isForce, Host::CancellationToken token) {
    // Activated before the animation, which would otherwise play on hidden content.
    m_content->SetActive(true);
    if (!isForce) {
        co_await PlayAnimationAsync(m_openStateName, token);
    }
    // Set after the wait, so a cancelled opening never counts as open.
    m_isOpen = true;
}

Host::Task<> BaseMainMenuWindow::CloseAsync(bool isForce, Host::CancellationToken token) {
    if (!isForce) {
        co_await PlayAnimationAsync(m_closeStateName, token);
    }
    m_content->SetActive(false);
    m_isOpen = false;
}

Host::Task<> BaseMainMenuWindow::PlayAnimationAsync(std::string stateName, Host::CancellationToken token) {
    if (!stateName.empty()) {
        co_await m_openCloseAnimator->PlayToEndAsync(stateName, {.time = 0, .token = token});
        co_await Host::NextFrame(token);
    }
}

}  // namespace Fennic::Solvane::UI::InfoMenu
