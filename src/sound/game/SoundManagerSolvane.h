// The sound manager of this game. It loads the sounds of each place, plays through the headset's output device, and
// reacts to the tags in cues, which are listed in SoundManagerSolvaneTags.cpp.
#pragma once

#include "host/frame/RunSlot.h"
#include "sound/game/IEngineForSound.h"
#include "sound/game/SoundModes.h"
#include "sound/library/SoundManager.h"

namespace FNSound {

class SoundManagerSolvane : public SoundManager {
    HOST_TYPE(SoundManagerSolvane, SoundManager)

public:
    /// Sets the scenario engine, which loads the sounds of places. Without it none are loaded.
    static void SetEngine(const Host::Ref<IEngineForSound>& engine);

    /// Unloads the sounds of the previous place and, 30 frames later, loads those of the new one if its scene is still
    /// loaded. Does nothing for a scene without sounds of its own.
    void ChangeSoundScene(const std::string& newSceneName) override;

    /// Fades the mix to a snapshot. Uses "Opening" for a snapshot that the sound project does not have.
    void SnapShot(const std::string& snapshotName, int changeMsTime) override;
    void ResetModes() override;
    void Vibrate(HandType hand, float duration, float amplitude, float frequency) override;

    /// Called when a cue passes a tag.
    void SequencerEventCallback(const Host::SequencerTag& info) override;

protected:
    void OnStart() override;
    void StartAudioOutChange() override;
    void OnFrame() override;

private:
    void FnSoundManagerAudioOutChanged();
    Host::Task<> LoadSceneAsync(std::string gameScene, std::string soundScene);

    /// Vibrate the controllers, or switch an effect, if the tag asks for it. Return whether it did.
    bool VibrateBy(std::string_view tag);
    bool SwitchBy(std::string_view tag);

    std::string m_loadedScene;  // the scene with the current place's sounds
    Host::RunSlot m_changingScene;

    SoundDream m_soundDream;
    SoundSubQuest m_soundSubQuest;
    ControlSwitch m_dreamFx;
    ControlSwitch m_memoryDiveFx;
    ControlSwitch m_tobashiFx;
    ControlSwitch m_seVolume;
    ControlSwitch m_bgmVolume;
    ControlSwitch m_ambientVolume;
    ControlSwitch m_voiceVolume;
};

}  // namespace FNSound
