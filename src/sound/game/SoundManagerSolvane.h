// The sound manager of this game. It gives each place its own sounds, follows the headset's sound output, and does what
// cues ask for by their tags: see the table in SoundManagerSolvaneTags.cpp.
#pragma once

#include "host/frame/RunSlot.h"
#include "sound/game/SoundModes.h"
#include "sound/game/engine_contract.h"
#include "sound/library/SoundManager.h"

namespace FNSound {

class SoundManagerSolvane : public SoundManager {
    HOST_TYPE(SoundManagerSolvane, SoundManager)

public:
    /// Without an engine no sounds of places are loaded.
    static void SetEngine(const Host::Ref<IEngineForSound>& engine);

    /// Takes the sounds of the last place away, and brings those of this one half a second later, if it is still there
    /// then. A scene without sounds of its own changes nothing.
    void ChangeSoundScene(const std::string& newSceneName) override;

    /// One that the sound project does not know stands for "Opening".
    void SnapShot(const std::string& snapshotName, int changeMsTime) override;
    void ResetModes() override;
    void Vibrate(HandType hand, float duration, float amplitude, float frequency) override;

    /// A cue has told this tag.
    void SequencerEventCallback(const Host::SequencerTag& info) override;

protected:
    void OnStart() override;
    void StartAudioOutChange() override;
    void OnFrame() override;

private:
    void FnSoundManagerAudioOutChanged();
    Host::Task<> LoadSceneAsync(std::string gameScene, std::string soundScene);

    /// Does the tag ask for it?
    bool VibrateBy(std::string_view tag);
    bool SwitchBy(std::string_view tag);

    std::string m_loadedScene;  // with the sounds of the present place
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
