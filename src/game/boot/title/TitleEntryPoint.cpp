/*
 * Takes the player from the loading of the title scene to a started game, or into the room behind
 * the menu and back. `OnCreated` launches one chain of coroutines that loads, plays the opening,
 * waits for a button and shows the menu, and it subscribes to the two choices that the menu
 * publishes. `LoadAsync` has to come first, as it waits for the engine and reads the two progress
 * flags on which the music, the memory room's button and the news depend. Locomotion is reserved
 * under this object, and `OnDestroyed` gives the reservation up.
 */
#include "game/boot/title/TitleEntryPoint.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/player/PlayerViewAdjuster.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/Required.h"
#include "foundation/data/ColorDefine.h"
#include "game/boot/title/TitleMenuController.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "game/memory_room/room/MemoryRoomDirector.h"
#include "game/memory_room/room/MemoryRoomEntryPoint.h"
#include "game/memory_room/room/MemoryStorageSystem.h"
#include "game/memory_room/travel/MemoryRoomFadeProxy.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/pause/PauseType.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "sound/library/SoundManager.h"
#include "sound/placed/FNSRegion.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::TitleMenu {

using Velin::VelinManager;
using ModeReserveType = Velin::LocomotionController::ModeReserveType;

void TitleEntryPoint::OnCreated() {
    InitializeInternalAsync(Lifetime()).Forget();
    m_titleMenuController->OnContinueButtonPushedAsObservable()
        .Subscribe([this] { OnContinueEnteredAsync(Lifetime()).Forget(); })
        .AddTo(this);
    m_titleMenuController->OnMemoryRoomButtonPushedAsObservable()
        .Subscribe([this] { OnMemoryRoomEntered(); })
        .AddTo(this);
}

void TitleEntryPoint::OnDestroyed() {
    // The scene can end before the engine was ready, or while the engine is going down, so both
    // are checked before the reservation is released.
    if (VelinManager::IsExistAndInitialized() && VelinManager::Locomotion()) {
        VelinManager::Locomotion()->DisposeLocomotionMode(this);
    }
}

// `PlayOpeningAsync` starts and `StartGameAsync` stops the music through this choice. The flag
// must not change in between, or the stop would go to the other region; it is set in `LoadAsync`,
// before the music starts.
const Host::Ref<FNSound::FNSRegion>& TitleEntryPoint::Music() const {
    return m_isChapOneCleared ? m_playTitleBGMAfterFirstEnding : m_playTitleBGM;
}

// ---- The way to the menu ----

Host::Task<> TitleEntryPoint::InitializeInternalAsync(Token token) {
    co_await LoadAsync(token);
    co_await PlayOpeningAsync(token);
    co_await WaitAnyButtonPressedAsync(token);
    if (Platform::VRPlatformManager::Instance()->IsVRLoaded()) {
        Platform::VRPlatformManager::Instance()->Recenter();  // he may have put the headset on only now
    } else {
        FaceMenu();
    }
    m_decisionSound->PlaySound();
    co_await m_memoryRoomDirector->PlayTitleOutAsync();

    // This branch returns before `lasersOff` exists, because the question needs an answer from the
    // player.
    if (VelinManager::Instance()->IsSavedGameRefused()) {
        co_await m_titleMenuController->ShowAsync(token);
        co_return co_await OfferNewGameAsync(token);
    }
    // Lives until the coroutine ends, so it spans the menu's entry, the reveal and the news, with
    // the gaps between them.
    const LasersOff lasersOff;
    co_await m_titleMenuController->ShowAsync(token);
    if (m_isChapOneCleared && !m_isMemoryRoomReleasedOnce) {
        co_await RevealMemoryRoomAsync(token);
    }
    co_await TellNewsAsync(token);
}

Host::Task<> TitleEntryPoint::LoadAsync(Token token) {
    m_pauseActivatable->EnablePause(this, Pause::PauseType::TitleMenu);
    // Runs when `LoadAsync` ends, also by an exception from a cancelled wait. The pause is thus
    // over before `PlayOpeningAsync` starts the music.
    const Host::Finally resume([this] {
        if (m_pauseActivatable) {
            m_pauseActivatable->DisablePause(this, Pause::PauseType::TitleMenu);
        }
    });
    // The lines below use the engine's controllers, so they have to stay behind this wait.
    co_await Host::WaitUntil(VelinManager::IsExistAndInitialized, token);

    m_isChapOneCleared = m_memoryRoomSaveDataLoader->CheckFirstChapterCleared();
    m_isMemoryRoomReleasedOnce = m_memoryRoomSaveDataLoader->CheckMemoryRoomButtonSelectedOnce();
    VelinManager::States()->ClearAutoSaveLocks();
    VelinManager::Locomotion()->ReserveLocomotionMode(ModeReserveType::DisableBySystem, this);
    // With the first chapter cleared but the button not yet released, this passes false: the
    // button stays hidden until `RevealMemoryRoomAsync` brings it in.
    m_titleMenuController->ShowMemoryRoomButton(m_isChapOneCleared && m_isMemoryRoomReleasedOnce);

    co_await VelinManager::Busy()->ProcessBusyAsync(
        Host::WaitUntil([this] { return m_memoryRoomEntryPoint->IsReady(); }, token),
        Velin::BusyPriorityType::LoadingScreen, this);
}

Host::Task<> TitleEntryPoint::PlayOpeningAsync(Token token) {
    co_await FNSound::SoundManager::UntilInitializedAsync();
    // The wait for the sound takes no token, so a cancellation during it is noticed only here,
    // before the music would start.
    token.ThrowIfCancelled();
    Music()->PlaySound();
    // Coming from a game, the screen is clear again.
    co_await VelinManager::Screen()->FadeScreenSequenceBlinkAsync(ColorDefine::Black, ColorDefine::TransparentBlack,
                                                                  m_transitionFadeDuration, token);
    // The timeline is not started here. If it has already run out, this goes straight on to the
    // storage display, which must not appear during it.
    co_await Host::WaitWhile([this] { return m_memoryRoomDirector->IsTitleInPlaying(); }, token);
    m_memoryStorageSystem->SetDisplayReady(true);
    m_memoryStorageSystem->ShowCurrentDay(false);
}

// A button that is held already counts only when it is pressed anew.
Host::Task<> TitleEntryPoint::WaitAnyButtonPressedAsync(Token token) const {
    using enum Velin::VelinInput::ButtonType;
    // Held for the length of the wait and dropped on return, before the caller recentres the
    // player or moves him to the menu.
    const Host::Subscription keeping = Velin::PlayerViewAdjuster::KeepPlaceAtPlayer();
    const auto presses = [](auto button) {
        return VelinManager::Inputs()->ButtonStatus(button).ActivatedAsObservable();
    };
    // The four streams become one, and the first press from any of them ends the wait.
    co_await presses(Grab).Merge(presses(Trigger), presses(Decide), presses(Cancel)).FirstAsync(token);
}

// ---- What the player is told only once ----

Host::Task<> TitleEntryPoint::RevealMemoryRoomAsync(Token token) {
    using namespace UI::Dialog;
    constexpr float MessageSeconds = 3;
    co_await m_titleMenuController->ShowMemoryRoomButtonFirstTimeAsync(token);
    co_await DialogFacade::Instance()->OpenAsync(DialogType::Message, MessageSeconds,
                                                 m_memoryRoomButtonReleasedLocalizedString, true, token);
    // Recorded last: if the animation or the message is broken off by an exception, the reveal
    // does not count as done.
    m_memoryRoomSaveDataLoader->SetMemoryRoomButtonReleased();
}

Host::Task<> TitleEntryPoint::TellNewsAsync(Token token) {
    // Leaves without marking a message as shown, so it is still due on a later visit in a language
    // that has a community.
    if (!m_titleMenuController->HasCommunity()) {
        co_return;
    }
    const auto& saves = m_memoryRoomSaveDataLoader;
    // At most one message is told per visit. Once the first chapter is cleared, the message for
    // the time before it is skipped, even if it was not shown.
    if (!m_isChapOneCleared && !saves->CheckSecondTitleDiscordMessageDisplayed()) {
        co_await OpenCommunityPanelAsync(m_secondTitleDiscordMessageLocalizedString, token);
        saves->SetSecondTitleDiscordMessageDisplayed();
    } else if (m_isChapOneCleared && !saves->CheckFirstEpisodeDiscordMessageDisplayed()) {
        co_await OpenCommunityPanelAsync(m_firstEpisodeClearedDiscordMessageLocalizedString, token);
        saves->SetFirstEpisodeDiscordMessageDisplayed();
    }
}

Host::Task<> TitleEntryPoint::OpenCommunityPanelAsync(Host::TextRef message, Token token) {
    m_titleMenuController->UpdateExtraContentString(message);
    // Lets a frame pass between the change of the text and the start of the animation that brings
    // the panel in.
    co_await Host::NextFrame(token);
    co_await m_titleMenuController->TopMenuToDiscordMenuAsync(token);
}

// ---- The two ways on ----

Host::Task<> TitleEntryPoint::OfferNewGameAsync(Token token) {
    using namespace UI::Dialog;
    const auto answer =
        co_await DialogFacade::Instance()->OpenAsync(DialogType::Dialog, 0, m_saveRefusedLocalizedString, true, token);
    // Any other answer leaves the menu standing, with its buttons to choose from.
    if (answer == DialogResponseType::Yes) {
        // On the continue button the menu has already left by itself before it publishes; here it
        // has to be sent away before the fade.
        co_await m_titleMenuController->FrameOutAsync(token);
        co_await StartGameAsync({.Type = Velin::ParamStartGame::GameLoadType::NewGame}, token);
    }
}

Host::Task<> TitleEntryPoint::OnContinueEnteredAsync(Token token) {
    using enum Velin::ParamStartGame::GameLoadType;
    // Asked at the moment of the click, not while loading. Without an auto-save, continue begins a
    // new game, and the index is passed along in both cases.
    const bool hasSave = VelinManager::States()->IsAutoSaveAvailable();
    return StartGameAsync({.Type = hasSave ? LoadFile : NewGame, .Index = Velin::StateFileDefine::AutoSaveIndex},
                          std::move(token));
}

Host::Task<> TitleEntryPoint::StartGameAsync(Velin::ParamStartGame game, Token token) {
    co_await m_memoryRoomFadeProxy->FadeOutAsync(MemoryRoom::MemoryRoomFadeProxy::FadeSourceType::Continue,
                                                 m_transitionFadeDuration, token);
    token.ThrowIfCancelled();  // a cancelled fade ends normally
    // By now the fade is over, so the music stops and the game starts behind a covered screen.
    Music()->StopSound();
    VelinManager::Instance()->StartVelinGame(game);
}

/// Without it the player can still walk about, but has to leave by the chart or the system menu.
void TitleEntryPoint::ShowWayToMenu(bool isShown) const {
    if (m_wayToMenu) {
        m_wayToMenu->SetActive(isShown);
    } else {
        Host::Log::Error(NotSetText("m_wayToMenu"), this);
    }
}

void TitleEntryPoint::OnMemoryRoomEntered() {
    constexpr float Seconds = 0.5f;
    constexpr float Amplitude = 0.5f;
    constexpr float Frequency = 1;
    ShowWayToMenu(true);
    // Uses the same owner as the reservation in `LoadAsync`; `ReturnToMenuAsync` sets it back to
    // `DisableBySystem`.
    VelinManager::Locomotion()->ReserveLocomotionMode(ModeReserveType::AllowByParameter, this);
    Platform::VRPlatformManager::Platform()->Vibrate(Platform::VRDefine::HandType::Both, Seconds, Amplitude, Frequency);
}

void TitleEntryPoint::FaceMenu() {
    // Spawn point 0 of the scene has to be the place in front of the menu, both at the start
    // without a headset and on the way back from the room.
    VelinManager::Scenes()->GetCurrentManagedScene()->Descriptor()->SetPlayerToSpawn(0);
    VelinManager::Screen()->DoRecenterFade();
}

Host::Task<> TitleEntryPoint::ReturnToMenuAsync(Token token) {
    ShowWayToMenu(false);
    // Walking is disabled before the player is moved, so that he cannot leave the spot while the
    // menu comes in.
    VelinManager::Locomotion()->ReserveLocomotionMode(ModeReserveType::DisableBySystem, this);
    FaceMenu();
    const auto showing = m_titleMenuController->ShowAsync(token);
    // `RevealMemoryRoomAsync` saves the release but leaves this flag as it was. False therefore
    // means that the button was revealed by its animation during this visit, and that its final
    // pose must be set again. Doing so after `co_await showing` would be too late, as the menu
    // would already have come in without it.
    if (!m_isMemoryRoomReleasedOnce) {
        m_titleMenuController->KeepMemoryRoomButton();
    }
    co_await showing;
}

}  // namespace Fennic::Solvane::TitleMenu
