#include "game/visit/Visit.h"

#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/CommonSetting.h"
#include "host/content/Assets.h"
#include "host/content/Scenes.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/services/Application.h"
#include "sound/game/SoundScenes.h"
#include "sound/library/SoundManager.h"

namespace Fennic::Solvane::Visit {
namespace {

using Velin::VelinManager;

// No nodes of the story: the visit stands for itself.
constexpr int SequenceOfArrival = 10;
constexpr int SequenceOfTheMoon = 11;

Host::Task<> OpenPermanentSceneAsync() {
    const auto setting = Host::Assets::LoadAsync<CommonSetting>(std::string(CommonSetting::AssetName));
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
    for (const std::string& part : parts) {
        (co_await Host::Assets::CloneAsync(part).Async())->Survive();
    }
}

/// A scene of the story, or else one of the project's list. It stays for as long as the program runs.
Host::Task<Host::Scene> LoadSceneAsync(std::string name) {
    const std::string address = Velin::VelinAddress::GetAddressScene(name);
    if (co_await Host::Assets::KnowsAsync<Host::Scene>(address)) {
        co_return co_await Host::Assets::LoadSceneAsync(address).Async();
    }
    co_return co_await Host::Scenes::LoadAsync(name);
}

Host::Task<> OpenRoomAsync(std::string name) {
    Host::Scenes::SetActive(co_await LoadSceneAsync(name));
    if (const std::string sounds = FNSound::SoundSceneOf(name); !sounds.empty()) {
        co_await LoadSceneAsync(sounds);
    }
}

Host::Task<> OpenHouseAsync(Options options) {
    co_await OpenPermanentSceneAsync();
    co_await MakeSoundAsync(options.isHeard);
    co_await OpenRoomAsync(options.room.empty() ? Host::Scenes::First() : options.room);
}

/// Shows the splash screen for as long as there is nothing else to see.
Host::Task<> BehindSplashAsync(Host::Task<> opening) {
    Host::Application::Splash().Begin();
    while (!opening.IsDone()) {
        Host::Application::Splash().Draw();
        co_await Host::NextFrame();
    }
    co_await opening;
}

/// Plays a sequence of the story beside everything else, and saves what it has changed.
Host::Task<> TellAsync(int sequence) {
    const auto reader = co_await VelinManager::Sequence()->RequestAdditionalSequenceAsync(sequence);
    const auto processor = std::make_shared<Velin::SequenceProcessor>(reader);
    co_await VelinManager::Sequence()->PlayPararellSequenceAsync(processor);
    co_await VelinManager::States()->AutoSaveAsync();
}

Host::Task<> TellAllAsync() {
    co_await TellAsync(SequenceOfArrival);
    co_await TellAsync(SequenceOfTheMoon);
}

}  // namespace

Host::Task<> BeginAsync(Options options) {
    co_await BehindSplashAsync(OpenHouseAsync(options));  // the player sees the room while the rest is loading
    const auto sound = FNSound::SoundManager::Instance()->InitializeAsync();
    co_await VelinManager::Instance()->InitializeVelinAsync();
    co_await sound;
    if (options.node) {
        using Velin::ParamStartGame;
        co_await VelinManager::Instance()->StartVelinGameAsync(
            {ParamStartGame::GameLoadType::LoadSequence, *options.node});
    } else {
        TellAllAsync().Forget();
    }
}

}  // namespace Fennic::Solvane::Visit
