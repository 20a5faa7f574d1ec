// The game's sound: one component that lives for the whole run and owns the channels, the cue tables and the fades of
// the mix. Everybody reaches them here:
//
//     SoundManager::SE()->Play2D("SE_cmn_UIevidence_ok");
//     SoundManager::Music()->Stop(2, FadeType::Volume);
//
// Whoever makes the manager awaits `InitializeAsync`. Before its end no cue is known, and nothing plays.
#pragma once

#include "host/frame/Task.h"
#include "sound/library/ADXEventCallbackData.h"
#include "sound/library/ADXFileData.h"
#include "sound/library/FNSoundDataManager.h"
#include "sound/library/SingletonComponentFast.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Host {
struct SequencerTag;
}

namespace FNSound {

class ADXEventHandler;
class CategoryAisacManager;
class FNSoundSource;
class MixerAisacManager;
class MusicManager;
class SEManager;
class VoiceManager;

class SoundManager : public SingletonComponentFast<SoundManager> {
    HOST_TYPE(SoundManager, SingletonComponentFast, HOST_FIELD(eventCallbackData), HOST_FIELD(UseAndroidJobb),
              HOST_FIELD(AdxFileData), HOST_FIELD(m_musicFNSoundSources), HOST_FIELD(m_voiceFNSoundSources),
              HOST_FIELD(m_seFNSoundSources), HOST_FIELD(LoadAndInitOnStart), HOST_FIELD(LoadFNSound))

public:
    using EnumLanguage = FNSound::EnumLanguage;
    using HandType = FNSound::HandType;

    SoundManager();
    ~SoundManager() override;

    // ---- What it owns: empty while there is no manager ----

    /// The cue tables. Empty until everything is loaded.
    static Host::Ref<FNSoundDataManager> Data();
    static const ADXAcbData::CueData* GetCueData(SoundDataType soundDataType, std::string_view cueName);

    static Host::Ref<MusicManager> Music();
    static Host::Ref<SEManager> SE();
    static Host::Ref<VoiceManager> Voice();

    static Host::Ref<MixerAisacManager> MixerAisac();
    static Host::Ref<CategoryAisacManager> MusicCategoryAisac();
    static Host::Ref<CategoryAisacManager> SeCategoryAisac();
    static Host::Ref<CategoryAisacManager> VoiceCategoryAisac();
    static Host::Ref<CategoryAisacManager> AmbientCategoryAisac();

    /// Empty until everything is loaded.
    static Host::Ref<ADXEventHandler> Events();

    // ---- Start ----

    /// Makes the channels and loads all sounds. Done at once when the manager does that by itself as it starts. Throws
    /// what went wrong, which is in the log then.
    Host::Task<> InitializeAsync();

    /// Loads again. Nothing plays meanwhile.
    Host::Task<> LoadAndInit();

    bool IsInitialized() const { return m_state == State::Initialized; }

    /// Waits until there is sound. False when there never will be, because loading has failed or the manager is gone.
    static Host::Task<bool> UntilInitializedAsync();

    // ---- Settings ----

    /// That of speech. Counts for what begins from now on.
    EnumLanguage Language() const { return m_language; }
    void SetLanguage(EnumLanguage lang) { m_language = lang; }

    /// The tag that a cue has told last.
    const std::string& LastCallbackStringName() const { return m_lastCallbackStringName; }

    // ---- Vibration: cues may ask for it ----

    /// For so many seconds; amplitude and frequency from 0 to 1.
    virtual void Vibrate(HandType hand, float duration, float amplitude, float frequency) = 0;

    bool UseVibrate() const { return m_useVibrate; }
    void SetUseVibrate(bool use) { m_useVibrate = use; }

    /// A factor for all amplitudes; at 0 nothing vibrates.
    float VibrateGain() const { return m_vibrateGain; }
    void SetVibrateGain(float gain) { m_vibrateGain = gain; }

    /// For cues that leave it open.
    HandType VibrateHandType() const { return m_vibrateHandType; }
    void SetVibrateHandType(HandType hand) { m_vibrateHandType = hand; }

protected:
    // ---- What the game adds ----

    /// A cue tells a tag.
    virtual void SequencerEventCallback(const Host::SequencerTag& info) = 0;

    /// At the end of loading.
    virtual void OnStart() {}

    /// From here on the sound comes out where the player hears it.
    virtual void StartAudioOutChange() = 0;

    void SetLastCallbackStringName(const std::string& tag) { m_lastCallbackStringName = tag; }

    void OnStarted() override;
    void OnFrame() override;

private:
    enum class State { Created, Loading, Initialized, Failed };
    using Sources = std::vector<Host::Ref<FNSoundSource>>;
    using Categories = std::vector<ADXFileData::ObbCategory>;

    template <class T>
    static Host::Ref<T> Part(Host::Ref<T> SoundManager::* part) {
        return HasInstance() ? (*Instance()).*part : nullptr;
    }

    void InitManager();
    void FindSources();
    template <class T>
    Host::Ref<T> AddChannel(const Sources& sources, int leastPlayers);

    Host::Task<> LoadFNSoundAsync();
    Host::Task<> LoadCueTablesAsync(Categories categories);
    Host::Task<> RegisterBanksAsync(Categories categories);

    /// Empty when it is in an expansion file that is not there.
    Host::Task<std::filesystem::path> FindBankFolderAsync(std::string name);
    void AttachSoundCallback();

    // ---- Authored ----

    Host::Ref<Fennic::ADXEventCallbackData> eventCallbackData;
    bool UseAndroidJobb = true;  // the banks lie in expansion files, and not in the streaming folder
    Host::Ref<ADXFileData> AdxFileData;
    Sources m_musicFNSoundSources;
    Sources m_voiceFNSoundSources;
    Sources m_seFNSoundSources;
    bool LoadAndInitOnStart = true;
    bool LoadFNSound = true;

    // ---- At run time ----

    State m_state = State::Created;
    EnumLanguage m_language = EnumLanguage::_ja;
    std::string m_lastCallbackStringName;
    HandType m_vibrateHandType = HandType::Both;
    bool m_useVibrate = true;
    float m_vibrateGain = 1;
    Host::Ref<FNSoundDataManager> m_data;
    Host::Ref<ADXEventHandler> m_eventHandler;
    Host::Ref<MusicManager> m_music;
    Host::Ref<SEManager> m_se;
    Host::Ref<VoiceManager> m_voice;
    Host::Ref<MixerAisacManager> m_mixerAisac;
    Host::Ref<CategoryAisacManager> m_seCategoryAisac;
    Host::Ref<CategoryAisacManager> m_voiceCategoryAisac;
    Host::Ref<CategoryAisacManager> m_musicCategoryAisac;
    Host::Ref<CategoryAisacManager> m_ambientCategoryAisac;
};

}  // namespace FNSound
