// The game's sound manager, and the place to begin in `src/sound`, which plays the music, effects and voices of the
// game. It is one component that exists for the whole run. It owns the channels that play cues, the cue tables and the
// fades of the mix:
//
//     SoundManager::SE()->Play2D("SE_cmn_UIevidence_ok");
//     SoundManager::Music()->Stop(2, FadeType::Volume);
//
// The code that creates the manager awaits `InitializeAsync`. Until that has finished, no cue is known and nothing
// plays.
//
// The other folders build on it: `placed/` has the sounds that authors place in scenes, `timeline/` those of cut
// scenes, and `game/` adds what is special to this game.
#pragma once

#include "host/base/Scratch.h"
#include "host/frame/Task.h"
#include "host/sound/SoundPlayer.h"
#include "host/streams/Stream.h"
#include "sound/library/FnsRequests.h"
#include "sound/library/FootStepTuning.h"
#include "sound/library/SingletonComponentFast.h"
#include "sound/library/data/ADXEventCallbackData.h"
#include "sound/library/data/ADXFileData.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <set>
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

    // ---- The manager's parts: empty while there is no manager ----

    /// Returns the cue tables. Empty until everything is loaded.
    static Host::Ref<FNSoundDataManager> Data();
    static const ADXAcbData::CueData* GetCueData(SoundDataType soundDataType, std::string_view cueName);

    static Host::Ref<MusicManager> Music();
    static Host::Ref<SEManager> SE();
    static Host::Ref<VoiceManager> Voice();

    /// Plays the sounds of the player's own movement.
    static Host::Ref<SoundTracking> Tracking();

    static Host::Ref<MixerAisacManager> MixerAisac();
    static Host::Ref<CategoryAisacManager> MusicCategoryAisac();
    static Host::Ref<CategoryAisacManager> SeCategoryAisac();
    static Host::Ref<CategoryAisacManager> VoiceCategoryAisac();
    static Host::Ref<CategoryAisacManager> AmbientCategoryAisac();

    /// Empty until everything is loaded.
    static Host::Ref<ADXEventHandler> Events();

    // ---- Start ----

    /// Creates the channels and loads all sounds. Logs a failure and throws it. Returns at once if `LoadAndInitOnStart`
    /// is set, because the manager then loads by itself.
    Host::Task<> InitializeAsync();

    /// Loads all sounds, also for a second time. No cue can be started until it has finished.
    Host::Task<> LoadAndInit();

    bool IsInitialized() const { return m_state == State::Initialized; }

    /// Waits until all sounds are loaded. Returns false if loading has failed or there is no manager.
    static Host::Task<bool> UntilInitializedAsync();

    // ---- Settings ----

    /// The language of speech. A change affects only the lines that start afterwards.
    EnumLanguage Language() const { return m_language; }
    void SetLanguage(EnumLanguage lang) { m_language = lang; }

    /// Returns the cue with the same name in the language of speech: "X_ja" becomes "X_en". Returns the cue itself
    /// while nothing is loaded.
    static std::string CueInLanguage(const std::string& cueName);

    /// Returns the last tag that a cue has passed.
    const std::string& LastCallbackStringName() const { return m_lastCallbackStringName; }

    // ---- All sounds ----

    void StopAll();
    void StopAllWithoutReleaseTime();

    /// Ends all effects that cues have switched on by their tags, such as the muffled mix of a dream. Called when a
    /// game ends.
    virtual void ResetModes() {}

    /// The speed of all sounds, from 0.001 to 5. It changes tone and tempo together, and may be set before there are
    /// any.
    float SpeedMultiplier() const { return m_speedMultiplier; }
    void SetSpeedMultiplier(float speed);

    /// Set how sounds fade with the distance in metres; see `Host::SoundEmitter`. In the music channel, they change
    /// only the current player.
    void SetMinMaxDistance(float minDistance, float maxDistance);
    void SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance);
    void Reset3DParametersAllPlayers();

    /// Sets how strong the effect of the surrounding room is, from 0 to 1.
    static void SetSpatializeGain(float value);

    // ---- For regions and placed sources: functions named Fns... wait, in order, until all sounds are loaded ----

    void FnsRegionMusicStart(const FnsMusicData& music);
    void FnsRegionMusicStop(float fadeTimeSec, FadeType fadeOutType);

    /// Sets all stems of a piece to volume 0 at once, unless the piece is playing.
    void ResetStemAisacs(const std::string& cueName);
    void StartAisacFade(const std::string& cueName, const FnsRegionData& fnsRegionData);

    void FnsSourcePlaySe3D(const FnsSourceData& sound);

    /// Stops all sounds that this source has started. If a player also plays sounds of other sources, the source's own
    /// one fades out by volume, whatever its fade type, so that the others are not affected.
    void FnsSourceStopSe3D(std::uint32_t fnsSourceUniqId);

    /// Whether a loop plays that this source has started.
    bool IsFnsSourceLooping(std::uint32_t fnsSourceUniqId) const;

    /// Stops only the loops that this source has started. Other sounds play to their end.
    void FnsSourceStopLoops(std::uint32_t fnsSourceUniqId);

    void FnsRegionSnapShot(const std::string& snapshotName);
    void FnsRegionSetGlobalLabelToSelectorByName(const std::string& selectorName, const std::string& labelName);

    /// Called when the game moves to another scene. The base class stops all regions and sources around the listener.
    virtual void ChangeSoundScene(const std::string& newSceneName);
    static void AllReleaseSoundByScene();

    // ---- Categories ----

    static void SetCategoryVolume(float volume, const std::string& categoryName);
    static float GetCategorVolume(const std::string& categoryName);

    static void BGMPause();
    static void BGMResume();

    // These pause or resume the categories in the order of the sound project: all of them, only those before the first
    // category of sound effects, or only those before the system sounds. The flags tell whether such a pause is active.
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

    /// Fades the mix to a snapshot over `changeMsTime` milliseconds.
    virtual void SnapShot(const std::string& snapshotName, int changeMsTime) = 0;

    /// Returns the snapshot that was applied last, or "_NoDSP" if there was none.
    const std::string& SnapShotName() const { return m_snapShotName; }

    /// Sets a selector's label for all cues that start from now on; it decides which of their recordings are heard. Has
    /// no effect while sounds are still loading.
    void SetGlobalLabelToSelectorByName(const std::string& selectorName, const std::string& labelName);

    /// Returns the label last set for this selector; empty if none was set.
    std::string CurrentGlobalLabel(std::string_view selectorName) const;

    // ---- Steps and beats ----

    /// Play a footstep, for example when the player teleports, and the sound of crouching.
    void PlaySASFootStep();
    void PlaySASDuck();

    /// Whether the sounds of the player's own movement are switched off.
    bool OmitMovePlayback() const { return m_omitMovePlayback; }

    /// Publishes each beat of the music.
    static Host::Observable<Host::Unit> BeatAsObservable();

    /// Whether both controllers vibrate at each beat.
    bool IsBeatVibrate() const { return m_isBeatVibrate; }
    void SetIsBeatVibrate(bool isBeatVibrate) { m_isBeatVibrate = isBeatVibrate; }

    // ---- Vibration, which cues can request ----

    /// Vibrates a controller for `duration` seconds. Amplitude and frequency range from 0 to 1.
    virtual void Vibrate(HandType hand, float duration, float amplitude, float frequency) = 0;

    bool UseVibrate() const { return m_useVibrate; }
    void SetUseVibrate(bool use) { m_useVibrate = use; }

    /// The factor for all amplitudes. At 0 nothing vibrates.
    float VibrateGain() const { return m_vibrateGain; }
    void SetVibrateGain(float gain) { m_vibrateGain = gain; }

    /// The hand that vibrates for cues that do not name one.
    HandType VibrateHandType() const { return m_vibrateHandType; }
    void SetVibrateHandType(HandType hand) { m_vibrateHandType = hand; }

    // ---- For developers ----

    /// Returns the cue of each playback that is not over, in all channels.
    std::multiset<std::string> PlayingCues() const;

    // Labels that show what is heard, and where.

    bool IsDebugVisualize() const { return m_isDebugVisualize; }
    void SetIsDebugVisualize(bool isDebugVisualize);

    /// Adds a `SoundMasterVisualizer` to the manager's object, unless it has one. Also called when the labels are first
    /// switched on.
    void StartDebugVisualizer();

protected:
    // ---- For the game's own manager ----

    /// Called when a cue passes a tag.
    virtual void SequencerEventCallback(const Host::SequencerTag& info) = 0;

    /// Called when all sounds are loaded.
    virtual void OnStart() {}

    /// Selects the output device, and from then on follows its changes. Called before the first loading.
    virtual void StartAudioOutChange() = 0;

    void SetLastCallbackStringName(const std::string& tag) { m_lastCallbackStringName = tag; }
    void SetOmitMovePlayback(bool omit) { m_omitMovePlayback = omit; }

    /// Whether the sound project has this snapshot. False while sounds are still loading.
    static bool CheckEnvironmentName(const std::string& name);

    void ApplyDspBusSnapshot(const std::string& name, int changeMsTime);

    void OnStarted() override;
    void OnFrame() override;

private:
    enum class State { Created, Loading, Initialized, Failed };
    using Sources = std::vector<Host::Ref<FNSoundSource>>;
    using Categories = std::vector<ADXFileData::ObbCategory>;

    /// A sound that a placed source has started.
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

    /// Calls `action` as soon as all sounds are loaded. If loading fails, it is never called.
    void WhenInitialized(std::function<void()> action);
    Host::ScratchList<Host::Ref<BaseSoundChannel>> Channels() const;
    bool IsLoopOf(const FnsSourceData& sound, std::uint32_t fnsSourceUniqId) const;
    void PlaySourceSound(FnsSourceData sound);
    void StopSourceSounds(const std::function<bool(const FnsSourceData&)>& isMeant);

    void BeatOn();

    /// Pauses or resumes the categories before the first one in `ends`. Returns whether there was any.
    static bool PauseCategories(bool isPaused, std::initializer_list<std::string_view> ends);

    Host::Task<> LoadFNSoundAsync();
    Host::Task<> LoadCueTablesAsync(Categories categories);
    Host::Task<> RegisterBanksAsync(Categories categories);

    /// Returns the folder with the banks. Empty if they are in an expansion file that is missing or damaged.
    Host::Task<std::filesystem::path> FindBankFolderAsync(std::string name);
    void AttachSoundCallback();

    // ---- Authored ----

    Host::Ref<Fennic::ADXEventCallbackData> eventCallbackData;
    bool UseAndroidJobb = true;  // the banks are in expansion files, not in the streaming folder
    Host::Ref<ADXFileData> AdxFileData;
    Sources m_musicFNSoundSources;
    Sources m_voiceFNSoundSources;
    Sources m_seFNSoundSources;
    bool LoadAndInitOnStart = true;
    bool LoadFNSound = true;

    // The parts of the player's rig. For an empty part, the tracking space is used.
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
