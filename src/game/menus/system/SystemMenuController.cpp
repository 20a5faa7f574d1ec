/*
 * Runs the in-game system menu as a set of flows, of which one at a time may hold `m_flow`.
 * Buttons and the menu key call `Open`, `Close` or the return to the title, and `RunAsync` carries
 * out the steps, clears the flow and cleans up after a failure. Opening takes the pause, the scene
 * layer, the lasers and the luminous hands, and each way out must give them back. The steps are
 * ordered so that most changes happen while the screen is dark.
 */
#include "game/menus/system/SystemMenuController.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/state/StorylineController.h"
#include "foundation/data/ColorDefine.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/MenuButton.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/MenuTransition.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/menus/settings/IConfigSaveController.h"
#include "game/menus/system/SystemMenuEffector.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "platform/VRPlatformManager.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::SystemMenu {
namespace {

using Platform::VRPlatformManager;
using UI::Dialog::DialogFacade;
using UI::Dialog::DialogType;
using Velin::VelinManager;

constexpr float CloseFadeSeconds = 0.25f;

/// Fades the automatic blink, which hides the menu's going.
Host::Task<> BlinkAsync(const Host::Color& to, float seconds) {
    return VelinManager::Screen()->FadeAutoFadeBlinkAsync(to, seconds);
}

}  // namespace

// ---- The buttons ----

Host::Task<> SystemMenuController::InitializeAsync() {
    // `IsOpen` reads the active flags of the contents, so they must be off before `Bind` lets a
    // button press ask for them.
    SetIsShown(false);
    UpdateOpenability(true);
    Bind();
    co_await VelinManager::Objects()->Avatars()->LoadSystemMenuAvatar(m_luminousAvatarIndex, Lifetime());
}

void SystemMenuController::Bind() {
    using Input = Velin::VelinInput;
    VelinManager::Inputs()
        ->ButtonStatus(Input::TargetHandType::Left, Input::ButtonType::OpenOutGameMenu)
        .ActivatedAsObservable()
        .Subscribe([this] { OnMenuButtonPressed(); })
        .AddTo(this);

    const auto onClick = [this](const Button& button, auto handler) {
        button->OnClickedAsObservable().Subscribe(handler).AddTo(this);
    };
    onClick(m_continueButton, [this] { Close(); });
    // The page animations and the question about the title are not flows: `m_flow` stays None, so
    // the menu can still be closed in the middle of them.
    onClick(m_optionButton, [this] { PlayAnimationAsync(m_topMenuToOptionStateName).Forget(); });
    onClick(m_helpButton, [this] { PlayAnimationAsync(m_topMenuToHelpStateName).Forget(); });
    onClick(m_returnTitleButton, [this] { AskReturnTitleAsync().Forget(); });
    for (const Button& button : m_optionMenuReturnButtons) {
        onClick(button, [this] { LeaveOptionsAsync().Forget(); });
    }
    onClick(m_helpMenuReturnButton, [this] { PlayAnimationAsync(m_helpToTopMenuStateName).Forget(); });

    VelinManager::Storyline()
        ->OnAfterMainProcessAsObservable()
        .Where([](Velin::EndStatusType status) { return status == Velin::EndStatusType::Error; })
        .Subscribe([this] { OnStoryFailedAsync(VelinManager::Events()->GameLifetime()).Forget(); })
        .AddTo(this);
}

void SystemMenuController::OnMenuButtonPressed() {
    // A press during the opening is dropped, whereas a call of `Close` at that time is remembered.
    if (m_flow != Flow::None) {
        return;
    }
    if (IsOpen()) {
        Close();
    } else {
        Open();
    }
}

Host::Task<> SystemMenuController::PlayAnimationAsync(const std::string& stateName) {
    return PlayMenuStateAsync(m_animator, stateName, Lifetime());
}

Host::Task<> SystemMenuController::LeaveOptionsAsync() {
    co_await m_configSaveController->SaveAsync();
    // A closing menu still counts as open until its panels are hidden, so the flow is tested as
    // well. Otherwise this animation would compete with the reset to the plain top menu.
    if (IsOpen() && m_flow != Flow::Closing) {  // a slow disk may outlast the menu
        co_await PlayAnimationAsync(m_optionToTopMenuStateName);
    }
}

Host::Task<> SystemMenuController::AskReturnTitleAsync() {
    const auto answer = co_await DialogFacade::Instance()->OpenAsync(DialogType::Dialog, 0,
                                                                     m_returnTitleLocalizedString, true, Lifetime());
    // The menu may have begun to close while the question stood open, and `RunAsync` does not
    // check for a running flow itself.
    if (answer == UI::Dialog::DialogResponseType::Yes && m_flow == Flow::None) {
        co_await RunAsync(Flow::Leaving, &SystemMenuController::ReturnTitleAsync);
    }
}

// ---- Opening and closing ----

bool SystemMenuController::IsOpen() const {
    // Stays false through the first part of an opening, until `SetIsShown(true)`.
    return m_backgroundContent->IsActiveSelf() && m_menuContent->IsActiveSelf();
}

void SystemMenuController::Open() {
    if (m_flow != Flow::None || IsOpen()) {
        return;
    }
    if (m_isOpenable && !m_menuStopper->CheckIsSystemMenuNotAvailable()) {
        RunAsync(Flow::Opening, &SystemMenuController::OpenAsync).Forget();
    } else if (!m_menuStopper->CheckIsOutGameMenuSilentScenes()) {
        m_notAvailableSound->PlaySound();
    }
}

void SystemMenuController::Close() {
    if (m_flow == Flow::None) {
        RunAsync(Flow::Closing, &SystemMenuController::CloseAsync).Forget();
    } else if (m_flow == Flow::Opening) {
        // Only leaves a mark, which `RunAsync` acts on when the opening is complete. Several calls
        // still lead to a single closing.
        m_isCloseWaiting = true;
    }
}

// Callers must make sure that no flow is running, because `m_flow` is overwritten without a test.
Host::Task<> SystemMenuController::RunAsync(Flow flow, Host::Task<> (SystemMenuController::*steps)()) {
    m_flow = flow;
    try {
        co_await (this->*steps)();
    } catch (...) {
        // Once the lifetime is cancelled the component is going away, and nothing is taken back.
        if (!Lifetime().IsCancelled()) {
            Abandon();
        }
        throw;
    }
    // Both the flow and the mark are cleared before `Close` is called: it starts only from None,
    // and a mark left set would start another closing after this one.
    m_flow = Flow::None;
    if (std::exchange(m_isCloseWaiting, false)) {
        Close();
    }
}

Host::Task<> SystemMenuController::OpenAsync() {
    m_openSound->PlaySound();
    // Covers the wait for the layer. `SetIsShown` switches it off again.
    m_rewindClockContent->SetActive(true);
    co_await EnterSceneLayerAsync();
    SetIsShown(true);  // it appears with the layer
    // The flow lasts until the view is clear, so a waiting `Close` begins only then.
    co_await WaitForFullViewAsync();
}

Host::Task<> SystemMenuController::CloseAsync() {
    m_closeSound->PlaySound();
    VelinManager::Screen()->DisposeSystemSceneLayer(this);
    co_await BlinkAsync(ColorDefine::Black, CloseFadeSeconds);

    // The screen is black from here on, so the change of hands and lasers is not seen.
    ReleasePlayer();
    // `Close` also runs on a menu that is already hidden, and then an open dialog is not
    // cancelled. The test must come before `SetIsShown(false)`, which makes `IsOpen` false.
    if (const auto& dialogs = DialogFacade::Instance(); dialogs && IsOpen()) {
        dialogs->Cancel(DialogType::Dialog);
    }
    const Host::Task<> reset = PlayAnimationAsync(m_normalStateName);
    // The panels are hidden only when both the change of layer and the reset are done, so the next
    // opening starts at the top menu.
    co_await WaitForSceneLayerAsync();
    co_await reset;
    SetIsShown(false);
    m_configSaveController->SaveAsync().Forget();  // he may come straight from the options

    co_await BlinkAsync(ColorDefine::TransparentBlack, 0);  // the game appears with its layer
    co_await WaitForFullViewAsync();                        // things do not feel a hand that touches them in the dark
    SetIsPaused(false);
}

// The screen stays black for the title, which fades it in.
Host::Task<> SystemMenuController::ReturnTitleAsync() {
    m_closeSound->PlaySound();
    // Makes `IsOpen` false at once, so a `LeaveOptionsAsync` that is still saving plays no
    // animation afterwards.
    SetIsShown(false);
    co_await VelinManager::Screen()->FadeScreenSequenceBlinkAsync(ColorDefine::Black, m_returnTitleFadeDuration);

    ReleasePlayer();
    if (const auto& dive = MemoryDive::MemoryDiveManager::Instance(); dive && dive->IsMemoryDiveMode()) {
        dive->RequestState(MemoryDive::MemoryDiveState::NoMemoryDive);
    }
    m_forceTitleEvent.Invoke();
    co_await LiftBlackOnFailureAsync(VelinManager::Instance()->ForceTitleAsync({}, Lifetime()));
    // The pause lasts until `ForceTitleAsync` is through, so that the game does not run on behind
    // the black.
    SetIsPaused(false);
}

/// Leads out of a story that cannot go on. The token fires when the player gets out by another way.
Host::Task<> SystemMenuController::OnStoryFailedAsync(Host::CancellationToken token) {
    // Another flow may be under way when the story fails, and starting over it would break the
    // rule of one at a time.
    co_await Host::WaitUntil([this] { return m_flow == Flow::None && !VelinManager::Busy()->IsAnyBusy(); }, token);
    co_await RunAsync(Flow::Leaving, &SystemMenuController::LeaveFailedStoryAsync);
}

Host::Task<> SystemMenuController::LeaveFailedStoryAsync() {
    const auto token = VelinManager::Events()->GameLifetime();
    // An open menu already holds the pause, the layer and the lasers. Otherwise they are taken
    // now, but the panels stay hidden.
    if (!IsOpen()) {
        co_await EnterSceneLayerAsync();
    }
    auto answer = UI::Dialog::DialogResponseType::Cancel;
    while (answer != UI::Dialog::DialogResponseType::Yes) {  // another message may be open
        // Waiting a frame before each try keeps the loop from spinning within one frame when the
        // dialog returns at once.
        co_await Host::NextFrame(token);
        answer = co_await DialogFacade::Instance()->OpenAsync(DialogType::Modal, 0, m_storyFailedLocalizedString, true,
                                                              token);
    }
    // Called directly, since this already runs inside the Leaving flow.
    co_await ReturnTitleAsync();
}

/// Pauses the game, and shows it as the background of a menu, with the player's luminous hands and lasers.
Host::Task<> SystemMenuController::EnterSceneLayerAsync() {
    SetIsPaused(true);
    // The layer and the lasers are reserved under `this`, and `ReleasePlayer` gives them back with
    // the same key.
    VelinManager::Screen()->ReserveSystemSceneLayer(Velin::SystemSceneLayerType::InMenu, this);
    VRPlatformManager::Trackers()->ReserveLaserVisibleState(Platform::VRDefine::LaserVisibleState::AutoShow, this);
    co_await WaitForSceneLayerAsync();
    // Comes after the wait, so that the hands change in the dark.
    VelinManager::Objects()->Avatars()->ChangeSystemMenuAvatar(true);
}

/// Waits for the black moment between the game's layer and the menu's, from which on the new one appears.
Host::Task<> SystemMenuController::WaitForSceneLayerAsync() {
    return Host::WaitWhile([] { return VelinManager::Screen()->IsInTransitionSystemSceneLayer(); }, Lifetime());
}

/// Waits until nothing of that darkness is left.
Host::Task<> SystemMenuController::WaitForFullViewAsync() {
    return Host::WaitUntil([] { return VelinManager::Screen()->SystemSceneLayerTransitionAlpha() == 0; }, Lifetime());
}

// ---- What the open menu holds ----

void SystemMenuController::SetIsShown(bool isShown) {
    // The clock goes in either case: the menu replaces it, or the opening has been given up.
    m_rewindClockContent->SetActive(false);
    m_backgroundContent->SetActive(isShown);
    m_menuContent->SetActive(isShown);
    if (isShown) {
        m_systemMenuEffector->Apply();
    } else {
        m_systemMenuEffector->ResetValue();
    }
}

void SystemMenuController::SetIsPaused(bool isPaused) {
    Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::SystemMenu, isPaused);
}

/// Gives the player the game's layer, lasers and hands back.
void SystemMenuController::ReleasePlayer() {
    // Undoes `EnterSceneLayerAsync` except for the pause, which callers lift later and on their
    // own. It also runs when nothing was reserved, as after a `Close` on a closed menu.
    VelinManager::Screen()->DisposeSystemSceneLayer(this);
    VRPlatformManager::Trackers()->DisposeLaserVisibleState(this);
    VelinManager::Objects()->Avatars()->ChangeSystemMenuAvatar(false);
}

/// Takes back whatever a failed flow may hold. A step that fails again does not stop the others.
void SystemMenuController::Abandon() {
    m_flow = Flow::None;
    // A mark left from a failed opening would close the next one as soon as it is up.
    m_isCloseWaiting = false;
    Host::Guarded([this] { ReleasePlayer(); });
    Host::Guarded([this] { SetIsShown(false); });
    Host::Guarded([this] { SetIsPaused(false); });
    // The flow may have failed while the screen was black, so the black is lifted at once, in 0
    // seconds.
    BlinkAsync(ColorDefine::TransparentBlack, 0).Forget();
}

}  // namespace Fennic::Solvane::SystemMenu
