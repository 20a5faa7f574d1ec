/*
 * Ties the shared sound manager to this game. At the start it sets up the switches that cue tags
 * turn later, and on a change of place it swaps the additional scene that carries the sounds.
 * Loading and unloading go through the engine in s_engine, and m_loadedScene keeps the name that
 * the next change has to unload. Sound output follows the headset, and vibration goes to the
 * platform.
 */
#include "sound/game/SoundManagerSolvane.h"

#include "host/content/Scenes.h"
#include "host/frame/Waits.h"
#include "host/headset/Headset.h"
#include "host/objects/Transform.h"
#include "host/sound/SoundSystem.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "sound/game/SoundScenes.h"
#include "sound/library/channels/SEManager.h"

namespace FNSound {
namespace {

using PlatformHand = Fennic::Platform::VRDefine::HandType;

Host::Ref<IEngineForSound> s_engine;

/// Numbers without a meaning stand for both hands.
PlatformHand ConvHandType(HandType hand) {
    // The number is carried over as it is, so both enums must give these hands the same values.
    return hand >= HandType::Left && hand <= HandType::None ? static_cast<PlatformHand>(hand) : PlatformHand::Both;
}

}  // namespace

// ---- Start ----

void SoundManagerSolvane::SetEngine(const Host::Ref<IEngineForSound>& engine) {
    s_engine = engine;
}

void SoundManagerSolvane::OnStart() {
    // The last value is the state in which a switch starts. Effects start off, so their first On
    // fades them in; the volumes below start on, so On does nothing to them until an Off has come
    // first.
    m_dreamFx = {MixerAisac(), "Dream", false};
    m_memoryDiveFx = {MixerAisac(), "MemoryDive", false};
    m_tobashiFx = {MixerAisac(), "CUE_WhiteOut", false};
    m_seVolume = {SeCategoryAisac(), "CategoryVolume", true};
    m_bgmVolume = {MusicCategoryAisac(), "CategoryVolume", true};
    m_ambientVolume = {AmbientCategoryAisac(), "CategoryVolume", true};
    m_voiceVolume = {VoiceCategoryAisac(), "CategoryVolume", true};
    Place()->SetLocalPosition({0, 1, 1.9f});  // from where the music of regions is heard
    SetSourceRadiusInteriorDistance(0.1f, 0.1f);
}

void SoundManagerSolvane::OnFrame() {
    SoundManager::OnFrame();
    if (s_engine) {
        // Passed on in every frame, so the setting also ends when the engine is no longer busy.
        SetOmitMovePlayback(s_engine->IsAnyBusy());
    }
}

void SoundManagerSolvane::StartAudioOutChange() {
    // The present output is selected at once, because the subscription is there for later changes.
    // AddTo ties it to this object, which the lambda captures.
    FnSoundManagerAudioOutChanged();
    Host::Headset::SoundOutputChangedAsObservable().Subscribe([this] { FnSoundManagerAudioOutChanged(); }).AddTo(this);
}

void SoundManagerSolvane::FnSoundManagerAudioOutChanged() {
    Host::SoundSystem::Running().SelectOutput(Host::Headset::SoundOutput());
}

// ---- What the engine and others ask for ----

void SoundManagerSolvane::ChangeSoundScene(const std::string& newSceneName) {
    const std::string soundScene = SoundSceneOf(newSceneName);
    if (soundScene.empty()) {
        return;
    }
    if (!m_loadedScene.empty()) {
        // The ambience is told to stop before the scene with its sounds goes away.
        SE()->PlayCore({}, "AMBIENTStop", glm::vec3(0), {}, SEManager::PLAYER_ID_SYSTEM);
        if (s_engine) {
            s_engine->UnloadSceneAsync(m_loadedScene).Forget();
        }
        m_loadedScene.clear();
    }
    LoadSceneAsync(newSceneName, soundScene).Forget();
}

Host::Task<> SoundManagerSolvane::LoadSceneAsync(std::string gameScene, std::string soundScene) {
    constexpr int FramesOfRest = 30;
    const auto run = m_changingScene.Start(Lifetime());  // in place of one that still waits
    co_await Host::Frames(FramesOfRest, run.Token());
    if (s_engine && Host::Scenes::Find(gameScene).IsValid()) {
        // Noted when the load is requested, not when it ends, so a change of place in the meantime
        // still unloads this scene. A run that was replaced while waiting never gets here and
        // leaves nothing to unload.
        m_loadedScene = soundScene;
        s_engine->LoadSceneAsync(soundScene).Forget();
    }
}

void SoundManagerSolvane::SnapShot(const std::string& snapshotName, int changeMsTime) {
    const std::string name = CheckEnvironmentName(snapshotName) ? snapshotName : "Opening";
    // Compared after the fallback, so an unknown name does not restart the fade while "Opening" is
    // already set.
    if (!snapshotName.empty() && name != SnapShotName()) {
        ApplyDspBusSnapshot(name, changeMsTime);
    }
}

void SoundManagerSolvane::Vibrate(HandType hand, float duration, float amplitude, float frequency) {
    const auto platform = Fennic::Platform::VRPlatformManager::Platform();
    if (platform && UseVibrate() && VibrateGain() > 0 && hand != HandType::None) {
        // The gain scales the amplitude alone: a gain of 0.5 and an amplitude of 0.4 give 0.2.
        platform->Vibrate(ConvHandType(hand), duration, VibrateGain() * amplitude, frequency);
    }
}

}  // namespace FNSound
