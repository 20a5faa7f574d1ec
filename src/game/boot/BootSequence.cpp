#include "game/boot/BootSequence.h"

#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/scenes/descriptors/SceneDescriptorHelper.h"
#include "foundation/core/IPermanentLoader.h"
#include "foundation/data/ColorDefine.h"
#include "game/boot/BootRequest.h"
#include "game/boot/IBootInitializer.h"
#include "game/boot/localization/LocalizationConfigurator.h"
#include "game/menus/MenuStopper.h"
#include "game/save_state/StorylineSaveStateController.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/FrameBudget.h"
#include "host/frame/Waits.h"
#include "host/headset/Headset.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Picture.h"
#include "host/services/Application.h"
#include "platform/xr_rig/IRecenterController.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

/// Keeps sound effects from playing to the end of the caller's scope.
auto DisableSoundPlayback() {
    const auto effects = FNSound::SoundManager::SE();
    effects->SetUseSePlayback(false);
    return Host::Finally([effects] {
        if (effects) {
            effects->SetUseSePlayback(true);
        }
    });
}

/// Compiles the shader programs of the whole story. Otherwise each would hold up the frame that first needs it.
Host::Task<> PrepareProgramsAsync(Host::CancellationToken token) {
    Host::FrameBudget budget(6);
    while (Host::Picture::PrepareProgram()) {
        co_await budget.YieldIfSpentAsync(token);
    }
}

/// Opens a scene outside the story. Only an event scene places the player by itself.
Host::Task<> EnterSceneAsync(std::string name) {
    co_await VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync(name, {});
    if (const auto descriptor = VelinManager::Scenes()->GetManagedScene(name)->Descriptor()) {
        if (!Velin::SceneDescriptorHelper::IsTypeEvent(descriptor)) {
            descriptor->SetPlayerToSpawn(0);
        }
        co_await VelinManager::Scenes()->GetOrWaitManagedAndLoadedDescriptor(name);
    }
}

}  // namespace

// ---- The splash ----

void PreBootSequence::OnStarted() {
    QuitOnFailure(PlayAsync());
}

Host::Task<> PreBootSequence::PlayAsync() {
    Host::Log::Info("Showing splash screen");
    Host::Application::Splash().Begin();
    while (!Host::Application::Splash().IsFinished()) {
        Host::Application::Splash().Draw();
        co_await Host::NextFrame(Lifetime());
    }
    Host::Log::Info("Finished showing splash screen");
    co_await Host::Scenes::LoadAsync(m_nextScene, Host::Scenes::Mode::Replace);
}

// ---- The boot ----

void BootSequence::OnStarted() {
    Host::Application::SetTargetFrameRate(-1);
    Host::Application::SetVerticalSync(0);
    QuitOnFailure(PlayAsync());
}

Host::Task<> BootSequence::PlayAsync() {
    constexpr int FramesToShowIcon = 2;

    m_cameraObject->SetActive(true);
    m_loadingIcon->SetActive(false);
    m_logoRoot->SetActive(false);
    co_await WaitForHeadsetAsync();
    Host::Headset::SetOrigin(
        Host::TrackingOrigin::Eye);  // the logo stands at the height of his eyes, however tall he is
    m_recenterController->Recenter();
    co_await Host::NextFrame(Lifetime());

    if (!m_request->IsShortWay()) {
        co_await PlayPlayableDirectorAsync();
    }
    m_logoRoot->SetActive(false);
    m_loadingIcon->SetActive(true);
    co_await Host::Frames(FramesToShowIcon, Lifetime());

    co_await PrepareProgramsAsync(Lifetime());
    co_await m_bootInitializer->InitializeAsync();
    co_await LoadGameAsync();
    if (m_request->IsShortWay()) {
        co_await TakeShortWayAsync(*m_request);
    }
}

/// Until the player wears his headset, nobody would see the logo. The window asks him to put it on.
Host::Task<> BootSequence::WaitForHeadsetAsync() {
    using Host::Headset;
    while (Headset::IsPresent() && !(Headset::IsRunning() && Headset::IsReady())) {
        Host::Picture::PrepareProgram();  // less is left to load afterwards
        co_await Host::NextFrame(Lifetime());
    }
}

/// Some headsets run while they lie on a table, and others are taken off again. Logo and loading icon come to a player
/// who has lost them from sight.
void BootSequence::OnFrame() {
    constexpr float EdgeOfSight = 45;  // degrees
    constexpr float Patience = 1;      // seconds
    const auto& [eyes, gaze] = Host::Headset::Head();
    const glm::vec3 toLogo = m_logoRoot->Place()->Position() - eyes;
    const bool isLost = m_cameraObject->IsActiveSelf() && Host::Angle(gaze * Host::Axis::Forward, toLogo) > EdgeOfSight;
    m_secondsLost = isLost ? m_secondsLost + Host::Clock::UnscaledFrameTime() : 0;
    if (m_secondsLost > Patience) {
        m_recenterController->Recenter();
    }
}

Host::Task<> BootSequence::PlayPlayableDirectorAsync() {
    m_logoRoot->SetActive(true);
    m_onStartPlayableDirector.Invoke();
    m_splashScreenPlayableDirector->Play();
    while (m_splashScreenPlayableDirector->IsPlaying()) {
        co_await Host::NextFrame(Lifetime());
    }
    m_onCompletionPlayableDirector.Invoke();
}

// The scene change unloads the boot scene and with it this component, so it gets no token of ours.
Host::Task<> BootSequence::LoadGameAsync() {
    const auto silence = DisableSoundPlayback();
    Host::Subscription darkness;
    if (!m_request->IsShortWay()) {  // the first scene fades in from black, and nothing shows before
        darkness = VelinManager::InitializeCompletedAsObservable().Subscribe(
            [] { VelinManager::Screen()->SetFadeColorSequenceBlink(ColorDefine::Black); });
    }
    co_await m_permanentLoader->LoadAsync();
    m_loadingIcon->SetActive(false);
    m_cameraObject->SetActive(false);

    VelinManager::Scenes()->GetOrCreateManagedScene(Self()->InScene());
    if (!m_request->IsShortWay()) {
        co_await VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync(m_firstSceneName, {});
    }
}

// Sound effects play again by now, so that the place sounds as it does when the story leads there.
Host::Task<> BootSequence::TakeShortWayAsync(BootRequest request) {
    using enum Velin::ParamStartGame::GameLoadType;
    co_await m_localizationConfigurator->InitializeAsync();
    if (const auto gate = Host::SceneObject::FindFirst<MenuStopper>()) {
        gate->SetInitializedPreTitle();  // the short way passes the scene by that would do so
    }
    if (request.scene.empty()) {
        if (m_saveStateController) {
            m_saveStateController->OnSequenceIndexChanged(*request.node);  // its presets, as when the story leads there
        }
        co_await VelinManager::Instance()->StartVelinGameAsync({.Type = LoadSequence, .Index = *request.node});
    } else {
        co_await EnterSceneAsync(request.scene);
    }
}

}  // namespace Fennic::Solvane
