/*
 * Opens and closes the info menu and switches between the windows of its panels. `Open` sets the
 * panels' locks and then tries a first panel, whose event starts `ControlWindowStatusAsync`; that
 * closes the current window before it opens the next. While this runs, `m_reactiveIsSwitching` is
 * true, and the menu button and the panels don't respond. `Close` cancels the switch and undoes
 * what `Open` changed, such as the reserved locomotion mode and the render scale.
 */
#include "game/inventory/info_menu/MainMenuController.h"

#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/state/VelinStateController.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/inventory/info_menu/MenuWidgets.h"
#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/RoomForMenu.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Finally.h"
#include "host/picture/PictureSettings.h"
#include "host/streams/TimeStreams.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::UI::InfoMenu {
namespace {

using Velin::VelinInput;
using Velin::VelinManager;

bool IsProbeLogReleasing() {
    using ProbeLog::ReleaseNotifier::ProbeLogReleaseNotifier;
    // The instance is asked for only if it exists; without one, nothing counts as releasing.
    return ProbeLogReleaseNotifier::HasInstance() && ProbeLogReleaseNotifier::Instance()->IsReleasing();
}

}  // namespace

void MainMenuInstaller::InstallBindings() {
    BindMessages<DeltaSignal>();
    // One instance serves both types, so code that asks for the base controller gets this menu.
    Bind<Velin::BaseGameMenuController, MainMenuController>().ToInstance(m_menuController);
}

Host::Task<> MainMenuController::InitializeAsync() {
    Velin::Neighbours::Enter<Velin::IInfoMenu>(this);
    m_content->SetActive(false);  // so that the first close is silent
    // The panels are initialised before `Bind` subscribes to them and before `Close` closes their
    // windows.
    for (const Panel& panel : Panels()) {
        panel->Initialize();
    }
    UpdateOpenability(true);
    Bind();
    Close();
    return {};
}

void MainMenuController::Bind() {
    VelinManager::Inputs()
        ->ButtonStatus(VelinInput::TargetHandType::Left, VelinInput::ButtonType::OpenInGameMenu)
        .ActivatedAsObservable()
        .Subscribe([this] { OnMenuButton(); })
        .AddTo(this);
    // Reacts only to a change into refusal. When the menu becomes available again, it stays closed
    // until something opens it.
    Host::Watch([this] { return m_menuStopper->CheckIsMainMenuNotAvailable(); })
        .Where([](bool isRefused) { return isRefused; })
        .Subscribe([this] { ForceClose(); })
        .AddTo(this);
    Host::Watch(IsProbeLogReleasing).Subscribe([this](bool isOn) { OnReleasingChanged(isOn); }).AddTo(this);
    for (const Panel& panel : Panels()) {
        // Despite its name, this event is a request: the window is opened by the coroutine that it
        // starts.
        panel->OnWindowOpenedAsObservable()
            .Subscribe([this, panel] { ControlWindowStatusAsync(panel).Forget(); })
            .AddTo(this);
        m_reactiveIsSwitching.Subscribe([panel](bool isOn) { panel->UpdateInteractability(!isOn); }).AddTo(this);
    }
}

void MainMenuController::OnMenuButton() {
    if (m_reactiveIsSwitching.Value()) {
        return;
    }
    if (IsOpen() && IsCloseLocked()) {
        m_notAvailableSound->PlaySound();  // the story wants something of him here first
    }
    // If the close is locked, `Close` returns at its first test, so the menu stays open after the
    // sound.
    IsOpen() ? Close() : Open();
}

void MainMenuController::OnReleasingChanged(bool isReleasing) {
    m_probeLogMenuPanel->UpdateTemporaryLockState(isReleasing);
    m_probeLogMenuPanel->UpdateLockState(LockState::Opened);
    // Skipped during a switch, which will show a window of its own, and when a window is already
    // open.
    if (!isReleasing && IsOpen() && !m_reactiveIsSwitching.Value() && !PanelOfOpenWindow()) {
        m_probeLogMenuPanel->TryOpenWindow();  // it was locked when the menu opened
    }
}

// ---- Opening and closing ----

bool MainMenuController::IsOpen() const {
    // The content's active flag is the menu's only open state, so `Open` and `Close` change it
    // just by activating or deactivating the content.
    return m_content->IsActiveSelf();
}

bool MainMenuController::IsArchiveUnlocked() const {
    return VelinManager::States()->GetFileSwitch(m_archiveOpenedSaveIndex);
}

bool MainMenuController::CanOpen() const {
    return m_isOpenable && !m_menuStopper->CheckIsMainMenuNotAvailable();
}

Host::Task<> MainMenuController::OpenWhenPossibleAsync(Host::CancellationToken token) {
    // The hand is reported again at each check, so the player is still told while the command
    // waits.
    const auto isRefused = [this] {
        m_menuStopper->TellWhetherHandIsFull();
        return !CanOpen();
    };
    co_await Velin::CommandUtility::WaitWhileAsync(isRefused, std::move(token));
    Open();
}

void MainMenuController::Open() {
    if (!CanOpen()) {
        m_menuStopper->TellWhetherHandIsFull();
        if (!m_menuStopper->CheckIsInGameMenuSilentScenes()) {
            m_notAvailableSound->PlaySound();
        }
        return;
    }
    // The inventory menu is closed first, so that the two menus aren't open together.
    if (const auto& inventory = VelinManager::InventoryMenuController(); inventory && inventory->IsOpen()) {
        inventory->ForceClose();
    }
    MakeRoomForMenu();
    if (const auto& locomotion = VelinManager::Locomotion()) {
        // Reserved under `this`, the same key with which `Close` gives it back.
        locomotion->ReserveLocomotionMode(Velin::LocomotionController::ModeReserveType::DisableBySystem, this);
    }
    LowerRenderScaleInDream();
    // The locks have to be current before a panel is tried below. The archive comes first if its
    // command holds the menu open, otherwise the probe log does.
    LockPanels();
    m_openSound->PlaySound();
    m_content->SetActive(true);
    (m_isCloseLockedFromArchiveCommand ? m_archiveMenuPanel : m_probeLogMenuPanel)->TryOpenWindow();
}

void MainMenuController::LockPanels() {
    const bool byArchive = m_isCloseLockedFromArchiveCommand;
    const bool byProbeLog = m_isCloseLockedFromProbeLogCommand;
    // The permanent lock follows the save switch; the temporary ones follow the running command.
    // An archive command locks the probe log and the status, and a probe log command locks the
    // archive and the status.
    m_archiveMenuPanel->UpdatePermanentlyLockState(!IsArchiveUnlocked());
    m_archiveMenuPanel->UpdateTemporaryLockState(byProbeLog);
    m_probeLogMenuPanel->UpdateTemporaryLockState(byArchive || IsProbeLogReleasing());
    m_statusMenuPanel->UpdateTemporaryLockState(byArchive || byProbeLog);
    for (const Panel& panel : Panels()) {
        panel->UpdateLockState(LockState::Opened);
    }
}

void MainMenuController::Close() {
    if (IsCloseLocked()) {
        return;
    }
    // `InitializeAsync` also calls this on a menu that isn't open, which should make no sound.
    if (IsOpen()) {
        m_closeSound->PlaySound();
    }
    RestoreRenderScale();
    // Cancelled before the windows are closed, or the switch could go on to open its next window
    // in a closed menu.
    m_switch.Cancel();
    CloseWindowsExcept(nullptr);
    if (const auto& locomotion = VelinManager::Locomotion()) {
        locomotion->DisposeLocomotionMode(this);
    }
    // Published while the content is still active. Windows derived from `BaseMainMenuWindow` close
    // themselves on this.
    m_beforeClosed.Publish();
    m_content->SetActive(false);
    // Cleared here whatever became of the cancelled switch; left true, it would make
    // `OnMenuButton` ignore every press.
    m_reactiveIsSwitching.Set(false);
}

// ---- Windows ----

auto MainMenuController::PanelOfOpenWindow() const -> Panel {
    const auto panels = Panels();
    const auto found = std::ranges::find_if(panels, [](const Panel& panel) { return panel->IsWindowOpen(); });
    return found != panels.end() ? *found : nullptr;
}

WindowType MainMenuController::CurrentOpenedWindow() const {
    const Panel panel = PanelOfOpenWindow();
    return panel ? panel->GetWindowType() : WindowType::NotApplicable;
}

Host::Task<> MainMenuController::ControlWindowStatusAsync(Panel next) {
    const auto run = m_switch.Start(Lifetime());
    m_reactiveIsSwitching.Set(true);

    // A window that has failed, or has refused to open, may have left its content shown.
    Panel opened;
    // Runs on success, failure and cancellation alike. A run that was replaced does nothing,
    // because the newer one now owns the windows and the flag.
    const Host::Finally endSwitch([&] {
        if (run.IsNewest() && !Lifetime().IsCancelled()) {
            CloseWindowsExcept(opened);
            m_reactiveIsSwitching.Set(false);
        }
    });

    const Panel current = PanelOfOpenWindow();
    if (current) {
        co_await current->CloseWindowAsync(false, run.Token());
        // Checked again in case the close finished although the run had been cancelled meanwhile;
        // the next window must not open then.
        run.Token().ThrowIfCancelled();
    }
    m_frameAnimator->Play(current ? m_switchStateName : m_openStateName, 0, 0);
    co_await next->OpenWindowAsync(false, run.Token());
    // Stays empty if the window refused to open, or if an exception skipped this line. The cleanup
    // then closes every window.
    opened = next->IsWindowOpen() ? next : nullptr;
}

void MainMenuController::CloseWindowsExcept(const Panel& kept) {
    for (const Panel& panel : Panels()) {
        // With null, as `Close` passes it, no panel is spared.
        if (panel != kept) {
            panel->CloseWindowAsync(true, Lifetime()).Forget();
        }
    }
}

// ---- The render scale ----

void MainMenuController::LowerRenderScaleInDream() {
    const auto dream = Visor::ExtendedDreamSystem::Find();
    // The last test keeps a second call from saving the lowered scale as the initial one. If 1.0
    // had been lowered to 0.8, the menu would later restore 0.8.
    if (dream && dream->IsExtendedDream() && !m_initialRenderScaleValue) {
        m_initialRenderScaleValue = Host::PictureSettings::Current().RenderScale();
        Host::PictureSettings::Current().SetRenderScale(m_adjustedRenderScale);
    }
}

void MainMenuController::RestoreRenderScale() {
    // The exchange empties the saved value, so the scale is restored once, and a close with
    // nothing saved leaves it alone.
    if (const std::optional<float> scale = std::exchange(m_initialRenderScaleValue, std::nullopt)) {
        Host::PictureSettings::Current().SetRenderScale(*scale);
    }
}

}  // namespace Fennic::Solvane::UI::InfoMenu
