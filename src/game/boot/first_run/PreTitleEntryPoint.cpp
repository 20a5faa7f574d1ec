/*
 * Takes the player from the booted program to the title or into a new game. It readies the texts,
 * waits for the engine, blackens the screen and recentres, and then judges by the auto-save and
 * the config file. The language choice is shown only when both are absent. Cancellation ends the
 * flow quietly, while other failures go to QuitOnFailure.
 */
#include "game/boot/first_run/PreTitleEntryPoint.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/data/ColorDefine.h"
#include "game/boot/BootRequest.h"
#include "game/boot/TitleSceneLoader.h"
#include "game/boot/first_run/PreTitleMenuController.h"
#include "game/boot/localization/LocalizationConfigurator.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/settings/IConfigSaveController.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::PreTitle {
namespace {

using Velin::VelinManager;

Host::Task<> FadeAsync(Host::Color to, float seconds, Host::CancellationToken token) {
    co_await VelinManager::Screen()->FadeScreenSequenceBlinkAsync(to, seconds, token);
    token.ThrowIfCancelled();  // a cancelled fade ends normally
}

}  // namespace

void PreTitleEntryPoint::OnStarted() {
    QuitOnFailure(RunAsync());
}

Host::Task<> PreTitleEntryPoint::RunAsync() {
    try {
        co_await InitializeInternalAsync(Lifetime());
    } catch (const Host::CancelledException&) {
        // Somebody else has changed the scene or started a game, which is no failure.
    }
}

// The order matters: texts are ready before a menu can show them, and the engine is awaited before
// its scenes and screen are used. The fade of zero seconds makes the screen black before the view
// is recentred.
Host::Task<> PreTitleEntryPoint::InitializeInternalAsync(Host::CancellationToken token) {
    co_await m_localizationConfigurator->InitializeAsync();
    co_await Host::WaitUntil(VelinManager::IsExistAndInitialized, token);
    VelinManager::Scenes()->GetOrCreateManagedScene(Self()->InScene());
    co_await FadeAsync(ColorDefine::Black, 0, token);
    m_menuStopper->SetInitializedPreTitle();
    Platform::VRPlatformManager::Instance()->Recenter();
    co_await Host::NextFrame(token);
    co_await TitleJudgementSequence(token);
}

// On a first run with the default fade, the screen clears in 0.75 seconds, he chooses, the choice
// is saved, and it darkens for another 0.75. If he then quits before any auto-save, the next start
// finds the config and goes straight to the new game, with the screen still black.
Host::Task<> PreTitleEntryPoint::TitleJudgementSequence(Host::CancellationToken token) {
    if (VelinManager::States()->IsAutoSaveAvailable()) {
        co_await m_titleSceneLoader->LoadAsync();
        co_return;
    }
    if (!VelinManager::States()->IsConfigFromFile()) {  // who has left before the first save has chosen already
        co_await FadeAsync(ColorDefine::TransparentBlack, m_fadeDuration, token);
        co_await LocalizationSelectionSequence(token);
        co_await m_localizationConfigurator->ReloadNewTextLocaleAsync();
        co_await m_configSaveController->SaveAsync();
        // The save takes no token, so a cancellation during it is noticed here, before the fade
        // and the new game.
        token.ThrowIfCancelled();
        co_await FadeAsync(ColorDefine::Black, m_fadeDuration, token);
    }
    co_await VelinManager::Instance()->StartVelinGameAsync({.Type = Velin::ParamStartGame::GameLoadType::NewGame});
}

Host::Task<> PreTitleEntryPoint::LocalizationSelectionSequence(Host::CancellationToken token) {
    VelinManager::Objects()->Avatars()->ChangeSystemMenuAvatar(true);  // no scene has given him hands yet
    // The guard below takes the menu avatar away again however this step ends, even by
    // cancellation. The engine may be gone by then, hence its check.
    const Host::Finally hidden([] {
        if (VelinManager::IsExistAndInitialized()) {
            VelinManager::Objects()->Avatars()->ChangeSystemMenuAvatar(false);
        }
    });
    co_await m_preTitleMenuController->ShowLanguageMenuAsync(token);
    co_await m_preTitleMenuController->WaitForLanguageMenuNextButtonClicked(token);
    co_await m_preTitleMenuController->HideLanguageMenuAsync(token);
    if (Platform::VRPlatformManager::Instance()->IsVRLoaded()) {
        Platform::VRPlatformManager::Instance()->Recenter();  // he may have put the headset on only now
    }
}

}  // namespace Fennic::Solvane::PreTitle
