// The info menu: a frame with three panels, each of which opens one window. The left controller's menu button, or I,
// opens it on the probe log and closes it again. The player cannot move meanwhile. The `MenuStopper` decides when it
// may be open. A tutorial keeps it open on one window:
//
//     m_menu->SetIsCloseLockedFromArchiveCommand(true);
//     co_await m_menu->OpenWhenPossibleAsync(token);
//
// Author the menu and its windows active. It hides itself when the engine starts.
#pragma once

#include "engine/core/contracts/IInfoMenu.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/inventory/info_menu/MenuPanel.h"
#include "host/frame/RunSlot.h"
#include "host/injection/Installer.h"

#include <array>
#include <optional>

namespace Fennic::Solvane {
class MenuStopper;
}

namespace Fennic::Solvane::UI::InfoMenu {

class MainMenuController final : public Velin::BaseGameMenuController, public Velin::IInfoMenu {
    HOST_TYPE(MainMenuController, Velin::BaseGameMenuController, HOST_FIELD(m_content), HOST_FIELD(m_archiveMenuPanel),
              HOST_FIELD(m_probeLogMenuPanel), HOST_FIELD(m_statusMenuPanel), HOST_FIELD(m_frameAnimator),
              HOST_FIELD(m_openStateName), HOST_FIELD(m_switchStateName), HOST_FIELD(m_openSound),
              HOST_FIELD(m_closeSound), HOST_FIELD(m_notAvailableSound), HOST_FIELD(m_archiveOpenedSaveIndex),
              HOST_FIELD(m_adjustedRenderScale), HOST_FIELD(m_menuStopper))

    using Panel = Host::Ref<MenuPanel>;

public:
    void UpdateOpenability(bool isOpenable) override { m_isOpenable = isOpenable; }
    bool IsOpen() const override;

    /// Closes the inventory, sets the panels' locks, and opens the first window. If the menu is not allowed to open, at
    /// most a sound is played, and a sign tells him if his hand is full.
    void Open() override;

    /// Opens the menu as soon as that is allowed. A fade may still run, or a hand may hold something.
    Host::Task<> OpenWhenPossibleAsync(Host::CancellationToken token);

    /// Closes the menu and all windows at once. `Close` and `ForceClose` do nothing while a close lock is set.
    void Close() override;
    void ForceClose() override { Close(); }

    /// Whether a window is on its way in or out. The button does nothing meanwhile.
    bool IsSwitching() const { return m_reactiveIsSwitching.Value(); }

    /// Published at each close that is not refused, before the menu is hidden, even if it was not open.
    Host::Observable<Host::Unit> BeforeClosed() const { return m_beforeClosed; }

    /// Returns which window is open, or `NotApplicable` if none is.
    WindowType CurrentOpenedWindow() const;

    /// Whether the story has given the player the archive.
    bool IsArchiveUnlocked() const;

    // ---- Close locks. While one is set, `Open` opens that window and locks the other two panels ----

    bool IsCloseLockedFromProbeLogCommand() const { return m_isCloseLockedFromProbeLogCommand; }
    void SetIsCloseLockedFromProbeLogCommand(bool isLocked) { m_isCloseLockedFromProbeLogCommand = isLocked; }
    bool IsCloseLockedFromArchiveCommand() const { return m_isCloseLockedFromArchiveCommand; }
    void SetIsCloseLockedFromArchiveCommand(bool isLocked) { m_isCloseLockedFromArchiveCommand = isLocked; }

protected:
    Host::Task<> InitializeAsync() override;
    Host::Task<> DisposeAsync() override { return {}; }
    void OnDestroyed() override { RestoreRenderScale(); }

private:
    std::array<Panel, 3> Panels() const { return {m_archiveMenuPanel, m_probeLogMenuPanel, m_statusMenuPanel}; }
    Panel PanelOfOpenWindow() const;

    bool CanOpen() const;
    bool IsCloseLocked() const { return m_isCloseLockedFromProbeLogCommand || m_isCloseLockedFromArchiveCommand; }
    void Bind();
    void OnMenuButton();
    void OnReleasingChanged(bool isReleasing);
    void LockPanels();

    /// Closes the open window, and opens that of `next`.
    Host::Task<> ControlWindowStatusAsync(Panel next);
    void CloseWindowsExcept(const Panel& kept);

    void LowerRenderScaleInDream();
    void RestoreRenderScale();

    Host::Ref<Host::SceneObject> m_content;  // the frame with its panels; active exactly while the menu is open
    Panel m_archiveMenuPanel;
    Panel m_probeLogMenuPanel;
    Panel m_statusMenuPanel;
    Host::Ref<Host::StateAnimator> m_frameAnimator;
    std::string m_openStateName;    // of the frame, when the first window opens
    std::string m_switchStateName;  // of the frame, between two windows
    Host::Ref<FNSound::FNSSource> m_openSound;
    Host::Ref<FNSound::FNSSource> m_closeSound;
    Host::Ref<FNSound::FNSSource> m_notAvailableSound;
    int m_archiveOpenedSaveIndex = 1099;  // the file switch that unlocks the archive's panel
    float m_adjustedRenderScale = 0.8f;   // while the menu is open in a dream, which is costly to draw
    Host::Ref<MenuStopper> m_menuStopper;

    bool m_isOpenable = true;
    bool m_isCloseLockedFromProbeLogCommand = false;
    bool m_isCloseLockedFromArchiveCommand = false;
    std::optional<float> m_initialRenderScaleValue;  // the scale to restore; empty unless the menu has lowered it
    Host::ReactiveValue<bool> m_reactiveIsSwitching;
    Host::RunSlot m_switch;
    Host::Subject<Host::Unit> m_beforeClosed;
};

/// Binds the menu, also as `BaseGameMenuController`, and the message channel of `DeltaSignal`.
class MainMenuInstaller final : public Host::InstallerComponent {
    HOST_TYPE(MainMenuInstaller, Host::InstallerComponent, HOST_FIELD(m_menuController))

protected:
    void InstallBindings() override;

private:
    Host::Ref<MainMenuController> m_menuController;
};

}  // namespace Fennic::Solvane::UI::InfoMenu
