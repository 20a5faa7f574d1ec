// Plays cues from where its object stands: everything that a player of the sound system can do, in the words of the
// game. Changes of volume, pitch, filter and controls are heard from the next `AdxUpdateAll` on.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/sound/SoundPlayer.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace Host {
class CueSheet;
class SoundEmitter;
}  // namespace Host

namespace FNSound {

/// Marks an object whose player a channel may use.
class FNSoundSource final : public Host::Component {
    HOST_TYPE(FNSoundSource, Host::Component)

protected:
    void OnCreated() override;
};

/// A cue sheet that is loaded, or none.
struct FNSoundAcb {
    std::shared_ptr<Host::CueSheet> Acb;
    std::string AcbName;

    explicit operator bool() const { return Acb != nullptr; }
};

/// Where the music stands.
struct BeatSyncInfo {
    int BarCount = 0;
    int BeatCount = 4;
    float BeatProgress = 0;  // 0 to 1 within the beat
    float Bpm = 1;
    int NumBeats = 4;  // in a bar
};

class FNSoundPlayer : public Host::Component {
    HOST_TYPE(FNSoundPlayer, Host::Component)

public:
    /// Its place in the list of its channel.
    int PlayerId() const { return m_playerId; }

    // ---- The cue ----

    void SetCue(const FNSoundAcb& acb, const std::string& cueName);

    /// The one set last, also after its end.
    const std::string& GetCueName() const { return m_cueName; }
    bool Is2D() const { return m_is2D; }
    bool IsLoop() const { return m_isLoop; }

    // ---- Playing ----

    /// Adds a playback; earlier ones go on.
    void StartPlayback();
    bool IsPlaying() const;

    /// The same for this cue, which no longer counts once it was stopped and only fades out.
    bool IsPlaying(std::string_view cueName) const {
        return m_cueName == cueName && IsPlaying() && !m_lastPlayback.IsStopping();
    }

    /// Several cues can sound on one player. Returns the newest playback of this one, if it still plays.
    Host::Playback FindPlayback(std::string_view cueName) const { return Player().FindPlayback(cueName); }
    int PlaybackCount() const { return Player().PlaybackCount(); }

    /// With the cue's release time, or at once.
    void StopPlayback();
    void StopWithoutReleaseTime();

    void Pause(bool sw);
    bool IsPaused() const;

    /// For the next start only.
    void SetStartTime(float startTimeMs);

    /// What it has played, the start time included; 0 when nothing plays.
    float GetTime() const;

    /// "Stop", "Prep", "Playing", "PlayEnd" or "Error"
    std::string GetStatus() const;
    std::string GetDebugString() const;

    // ---- How it sounds ----

    void SetVolume(float value);

    /// What lies outside is cut; (0, 1) is all there is.
    void SetBandpassFilterParameters(float cofLow, float cofHi);

    /// In cents, on top of the speed. Heard at once.
    void SetPitch(float pitch);
    void SetSpeedMultiplier(float speed);

    void SetAisacControl(const std::string& controlName, float value);
    void AdxUpdateAll();

    /// From 0 to 1: how much there is between the sound and the listener. Heard at once.
    void SetOcclusion(float occlusion);
    float Occlusion() const { return m_occlusion; }

    /// Heard at once.
    void SetSelectorLabel(const std::string& selector, const std::string& label);

    void SetMinMaxDistance(float minDistance, float maxDistance);
    void SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance);
    void Reset3DParameters();
    void AttachToAnalyzer(const Host::LevelMeter& analyzer);

    // ---- Interactive music ----

    /// Where the next start begins.
    void SetFirstBlockIndex(int blockIndex);

    /// Where to go at the end of the present block; -1 takes the request back.
    void SetNextBlockIndex(int blockIndex);
    int GetCurrentBlockIndex() const;

    /// In milliseconds on the cue's time line.
    std::int64_t GetSequencePosition() const;

    /// As it was last, when the cue has no beat.
    const BeatSyncInfo& GetBeatSyncInfo();

protected:
    void Init(const Host::Ref<FNSoundSource>& fnSoundSource, int playerId);

    /// After the object has been moved.
    void Update3D();

private:
    Host::SoundPlayer& Player() const;

    int m_playerId = -1;
    Host::Ref<Host::SoundEmitter> m_source;
    Host::Playback m_lastPlayback;
    std::string m_cueName;
    bool m_is2D = false;
    bool m_isLoop = false;
    float m_occlusion = 0;
    float m_centPitch = 0;
    float m_speedMultiplier = 1;
    BeatSyncInfo m_beatSyncInfo;
};

}  // namespace FNSound
