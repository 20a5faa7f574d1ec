// The game's sound: one component that lives for the whole run and owns the channels, the cue tables and the fades of
// the mix. Everybody reaches them here:
//
//     SoundManager::SE()->Play2D("SE_cmn_UIevidence_ok");
//     SoundManager::Music()->Stop(2, FadeType::Volume);
//
// Whoever makes the manager awaits `InitializeAsync`. Before its end no cue is known, and nothing plays.
#pragma once

#include "host/frame/Task.h"
#include "host/sound/SoundPlayer.h"
#include "host/streams/Stream.h"
#include "sound/library/FnsRequests.h"
#include "sound/library/FootStepTuning.h"
#include "sound/library/SingletonComponentFast.h"
#include "sound/library/data/ADXEventCallbackData.h"
#include "sound/library/data/ADXFileData.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <array>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Host {
struct SequencerTag;
}

namespace FNSound {

class ADXEventHandler;
class BaseSoundChannel;
class CategoryAisacManager;
class FNSound3D;
class FNSoundSource;
class MixerAisacManager;
class MusicManager;
class SEManager;
class SoundTracking;
class VoiceManager;

class SoundManager : public SingletonComponentFast<SoundManager>, public FootStepTuning {
    HOST_TYPE(SoundManager, SingletonComponentFast, HOST_FIELD(eventCallbackData), HOST_FIELD(UseAndroidJobb),
              HOST_FIELD(AdxFileData), HOST_FIELD(m_musicFNSoundSources), HOST_FIELD(m_voiceFNSoundSources),
              HOST_FIELD(m_seFNSoundSources), HOST_FIELD(LoadAndInitOnStart), HOST_FIELD(LoadFNSound),
              HOST_FIELD(trackingSpaceTransform), HOST_FIELD(centerEyeTransform), HOST_FIELD(handLTrackerTransform),
              HOST_FIELD(handRTrackerTransform), FNS_FOOT_STEP_FIELDS)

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

    /// Makes the player's movement heard.
    static Host::Ref<SoundTracking> Tracking();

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

    // ---- All that plays ----

    void StopAll();
    void StopAllWithoutReleaseTime();

    /// Takes back what cues have switched by their tags, such as the muffled mix of a dream. For the end of a game.
    virtual void ResetModes() {}

    /// From 0.001 to 5; tone and time go together.
    float SpeedMultiplier() const { return m_speedMultiplier; }
    void SetSpeedMultiplier(float speed);

    /// How sounds spread. Of the music only the current piece hears of it.
    void SetMinMaxDistance(float minDistance, float maxDistance);
    void SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance);
    void Reset3DParametersAllPlayers();

    /// How much of the room is heard, from 0 to 1.
    static void SetSpatializeGain(float value);

    // ---- For regions and placed sources: what begins with Fns waits until there is sound, in order ----

    void FnsRegionMusicStart(const FnsMusicData& music);
    void FnsRegionMusicStop(float fadeTimeSec, FadeType fadeOutType);

    /// Stems of a piece that does not play go to 0 at once.
    void ResetStemAisacs(const std::string& cueName);
    void StartAisacFade(const std::string& cueName, const FnsRegionData& fnsRegionData);

    void FnsSourcePlaySe3D(const FnsSourceData& sound);

    /// Stops what was started with this id and still plays. A sound that shares its player with others' sounds fades
    /// out by volume, whatever its fade type, so that theirs go on untouched.
    void FnsSourceStopSe3D(std::uint32_t fnsSourceUniqId);

    /// The same for its loops only. Whatever ends by itself is heard to its end.
    void FnsSourceStopLoops(std::uint32_t fnsSourceUniqId);

    void FnsRegionSnapShot(const std::string& snapshotName);
    void FnsRegionSetGlobalLabelToSelectorByName(const std::string& selectorName, const std::string& labelName);

    /// Another place: by itself this silences all regions and sources around the listener.
    virtual void ChangeSoundScene(const std::string& newSceneName);
    static void AllReleaseSoundByScene();

    // ---- Categories ----

    static void SetCategoryVolume(float volume, const std::string& categoryName);
    static float GetCategorVolume(const std::string& categoryName);

    static void BGMPause();
    static void BGMResume();

    // These go through the categories in the order of the sound project: through all, or up to the first one of sound
    // effects, or of system sounds. The flags tell of the last walk that met any.
    void AllPause();
    void ALLResume();
    void AllExceptSePause();
    void AllExceptSeResume();
    void AllExceptSystemSePause();
    void AllExceptSystemSeResume();
    bool IsAllPause() const { return m_isAllPause; }
    bool IsAllExceptSePause() const { return m_isExceptSePause; }
    bool IsAllExceptSystemSePause() const { return m_isExceptSystemSePause; }

    // ---- The mix ----

    /// Moves the mix to a snapshot.
    virtual void SnapShot(const std::string& snapshotName, int changeMsTime) = 0;

    /// The one that was applied last; "_NoDSP" for none.
    const std::string& SnapShotName() const { return m_snapShotName; }

    /// Which of its recordings a cue plays from now on. Forgotten while everything still loads.
    void SetGlobalLabelToSelectorByName(const std::string& selectorName, const std::string& labelName);

    /// Empty when none was set.
    std::string CurrentGlobalLabel(std::string_view selectorName) const;

    // ---- Steps and beats ----

    /// A step when the player teleports, and a cue when he crouches.
    void PlaySASFootStep();
    void PlaySASDuck();

    /// The player's own movement shall not be heard now.
    bool OmitMovePlayback() const { return m_omitMovePlayback; }

    /// At each beat of the music.
    static Host::Observable<Host::Unit> BeatAsObservable();

    /// Each beat is felt in both hands.
    bool IsBeatVibrate() const { return m_isBeatVibrate; }
    void SetIsBeatVibrate(bool isBeatVibrate) { m_isBeatVibrate = isBeatVibrate; }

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

    // ---- For developers: labels that show what is heard, and where ----

    bool IsDebugVisualize() const { return m_isDebugVisualize; }
    void SetIsDebugVisualize(bool isDebugVisualize);

    /// Adds a `SoundMasterVisualizer` to the manager's object, unless it has one. The labels do so when they first
    /// appear.
    void StartDebugVisualizer();

protected:
    // ---- What the game adds ----

    /// A cue tells a tag.
    virtual void SequencerEventCallback(const Host::SequencerTag& info) = 0;

    /// At the end of loading.
    virtual void OnStart() {}

    /// From here on the sound comes out where the player hears it.
    virtual void StartAudioOutChange() = 0;

    void SetLastCallbackStringName(const std::string& tag) { m_lastCallbackStringName = tag; }
    void SetOmitMovePlayback(bool omit) { m_omitMovePlayback = omit; }

    /// Does the sound project have such a snapshot? Unknown while everything still loads.
    static bool CheckEnvironmentName(const std::string& name);

    void ApplyDspBusSnapshot(const std::string& name, int changeMsTime);

    void OnStarted() override;
    void OnFrame() override;

private:
    enum class State { Created, Loading, Initialized, Failed };
    using Sources = std::vector<Host::Ref<FNSoundSource>>;
    using Categories = std::vector<ADXFileData::ObbCategory>;

    /// What a placed source has started.
    struct SourceSound {
        Host::Ref<FNSound3D> player;
        Host::Playback playback;
        FnsSourceData sound;
    };

    template <class T>
    static Host::Ref<T> Part(Host::Ref<T> SoundManager::* part) {
        return HasInstance() ? (*Instance()).*part : nullptr;
    }

    void InitManager();
    void FindSources();
    template <class T>
    Host::Ref<T> AddChannel(const Sources& sources, int leastPlayers);

    /// Does it as soon as there is sound, or never.
    void WhenInitialized(std::function<void()> action);
    std::array<Host::Ref<BaseSoundChannel>, 3> Channels() const;
    void PlaySourceSound(FnsSourceData sound);
    void StopSourceSounds(const std::function<bool(const FnsSourceData&)>& isMeant);

    void BeatOn();

    /// Goes through the categories up to the first of `ends`. Has it met any?
    static bool PauseCategories(bool isPaused, std::initializer_list<std::string_view> ends);

    Host::Task<> LoadFNSoundAsync();
    Host::Task<> LoadCueTablesAsync(Categories categories);
    Host::Task<> RegisterBanksAsync(Categories categories);

    /// Empty when it is in an expansion file that is not there or damaged.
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

    // Of the player's rig; what is empty counts as being at the tracking space.
    Host::Ref<Host::Transform> trackingSpaceTransform;
    Host::Ref<Host::Transform> centerEyeTransform;
    Host::Ref<Host::Transform> handLTrackerTransform;
    Host::Ref<Host::Transform> handRTrackerTransform;

    // ---- At run time ----

    State m_state = State::Created;
    EnumLanguage m_language = EnumLanguage::_ja;
    std::string m_lastCallbackStringName;
    HandType m_vibrateHandType = HandType::Both;
    bool m_useVibrate = true;
    float m_vibrateGain = 1;
    float m_speedMultiplier = 1;
    std::vector<SourceSound> m_sourceSounds;
    bool m_isAllPause = false;
    bool m_isExceptSePause = false;
    bool m_isExceptSystemSePause = false;
    std::map<std::string, std::string, std::less<>> m_globalLabels;  // by selector
    std::string m_snapShotName = "_NoDSP";
    bool m_omitMovePlayback = false;
    bool m_isBeatVibrate = false;
    bool m_isDebugVisualize = false;
    Host::Ref<FNSoundDataManager> m_data;
    Host::Ref<ADXEventHandler> m_eventHandler;
    Host::Ref<MusicManager> m_music;
    Host::Ref<SEManager> m_se;
    Host::Ref<VoiceManager> m_voice;
    Host::Ref<SoundTracking> m_tracking;
    Host::Ref<MixerAisacManager> m_mixerAisac;
    Host::Ref<CategoryAisacManager> m_seCategoryAisac;
    Host::Ref<CategoryAisacManager> m_voiceCategoryAisac;
    Host::Ref<CategoryAisacManager> m_musicCategoryAisac;
    Host::Ref<CategoryAisacManager> m_ambientCategoryAisac;
};

}  // namespace FNSound
