/*
 * Takes the program from its start to a running game or a single room. The permanent scene, the
 * sound objects and the engine come up in turn behind the splash screen, and only then is a game
 * started or a scene entered. Tasks run from the moment they are called, which lets one be polled
 * or overlap with another before it is awaited.
 */
#include "game/visit/Visit.h"

#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/scenes/descriptors/SceneDescriptorHelper.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/CommonSetting.h"
#include "host/content/Assets.h"
#include "host/content/Scenes.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/services/Application.h"
#include "sound/library/SoundManager.h"

namespace Fennic::Solvane::Visit {
namespace {

using Velin::ParamStartGame;
using Velin::VelinManager;

Host::Task<> OpenPermanentSceneAsync() {
    const auto setting = Host::Assets::LoadAsync<CommonSetting>(std::string(CommonSetting::AssetName));
    // The name is copied, because the setting it comes from is released before the scene loads.
    const std::string name = (co_await setting.Async())->Permanent().PermanentScene().Name();
    setting.Release();
    Host::Scenes::SetActive(co_await Host::Scenes::LoadAsync(name));
}

/// Makes what lets the game be heard, which lives as long as the program.
Host::Task<> MakeSoundAsync(bool isHeard) {
    std::vector<std::string> parts{"SoundErrorLog", "SoundRuntime", "SoundManagerSolvane"};
    if (isHeard) {
        parts.emplace_back("SoundOutput");
    }
    // One at a time and in list order: each part exists before the next is made.
    for (const std::string& part : parts) {
        (co_await Host::Assets::CloneAsync(part).Async())->Survive();
    }
}

Host::Task<> StartEngineAsync(bool isHeard) {
    co_await OpenPermanentSceneAsync();
    co_await MakeSoundAsync(isHeard);
    // Started here but awaited last, so that the sound and the engine get ready side by side.
    const auto sound = FNSound::SoundManager::Instance()->InitializeAsync();
    co_await VelinManager::Instance()->InitializeVelinAsync();
    co_await sound;
}

/// Shows the splash screen for as long as there is nothing else to see.
Host::Task<> BehindSplashAsync(Host::Task<> opening) {
    Host::Application::Splash().Begin();
    // The opening runs by itself; this loop only watches it and draws once per frame.
    while (!opening.IsDone()) {
        Host::Application::Splash().Draw();
        co_await Host::NextFrame();
    }
    co_await opening;
}

/// Only an event scene places the player by itself.
Host::Task<> EnterSceneAsync(std::string name) {
    co_await VelinManager::Scenes()->LoadAndUnloadSingleSceneWithBusyAsync(name, {});
    // A scene may have no descriptor; then nobody is placed and nothing more is awaited.
    if (const auto descriptor = VelinManager::Scenes()->GetManagedScene(name)->Descriptor()) {
        if (!Velin::SceneDescriptorHelper::IsTypeEvent(descriptor)) {
            descriptor->SetPlayerToSpawn(0);
        }
        co_await VelinManager::Scenes()->GetOrWaitManagedAndLoadedDescriptor(name);
    }
}

ParamStartGame ChooseGame(std::optional<int> node) {
    using enum ParamStartGame::GameLoadType;
    // Tests whether a node is given, not its value, so node 0 counts as well. A given node goes
    // before an autosave.
    if (node) {
        return {LoadSequence, *node};
    }
    return {VelinManager::States()->IsAutoSaveAvailable() ? Continue : NewGame};
}

}  // namespace

Host::Task<> BeginAsync(Options options) {
    co_await BehindSplashAsync(StartEngineAsync(options.isHeard));
    // A room goes before a node: when both are set, the node is ignored.
    if (options.room.empty()) {
        co_await VelinManager::Instance()->StartVelinGameAsync(ChooseGame(options.node));
    } else {
        co_await EnterSceneAsync(options.room);
    }
}

}  // namespace Fennic::Solvane::Visit
