// Plays cues at its object's position. Wraps a player of the sound system for the game. Changes of volume, filter and
// controls take effect with the next `AdxUpdateAll`.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/sound/SoundPlayer.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Host {
class CueSheet;
class SoundEmitter;
}  // namespace Host

namespace FNSound {

/// Marks an object that a sound channel uses as one of its players.
class FNSoundSource final : public Host::Component {
    HOST_TYPE(FNSoundSource, Host::Component)

protected:
    void OnCreated() override;
};

/// A reference to a loaded cue sheet. Can be empty.
struct FNSoundAcb {
    std::shared_ptr<Host::CueSheet> Acb;
    std::string AcbName;

    explicit operator bool() const { return Acb != nullptr; }
};

/// The current position of the music in bars and beats.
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
    /// Returns the player's index in its channel.
    int PlayerId() const { return m_playerId; }

    // ---- The cue ----

    void SetCue(const FNSoundAcb& acb, const std::string& cueName);

    /// Returns the name of the last cue, also after it has ended.
    const std::string& GetCueName() const { return m_cueName; }
    bool Is2D() const { return m_is2D; }
    bool IsLoop() const { return m_isLoop; }

    /// Whether a loop is playing, be it the last cue or one that others have joined.
    bool IsLoopPlaying() const;

    // ---- Playing ----

    /// Starts the cue. Earlier playbacks continue.
    void StartPlayback();
    bool IsPlaying() const;

    /// Whether this cue is playing. False while it only fades out after a stop.
    bool IsPlaying(std::string_view cueName) const {
        return m_cueName == cueName && IsPlaying() && !m_lastPlayback.IsStopping();
    }

    /// Returns the newest playback of this cue, if it is still playing. A player can play several cues at the same
    /// time.
    Host::Playback FindPlayback(std::string_view cueName) const { return Player().FindPlayback(cueName); }

    /// Returns the cue of each playback that is not over, the oldest first.
    Host::ScratchList<std::string_view> PlayingCues() const { return Player().PlayingCues(); }

    /// Stop all playbacks, with the cue's release time or without it.
    void StopPlayback();
    void StopWithoutReleaseTime();

    void Pause(bool sw);
    bool IsPaused() const;

    /// Sets where the next start begins, in milliseconds. Later starts begin at 0 again.
    void SetStartTime(float startTimeMs);

    /// Returns the start time plus the time played since, in milliseconds; 0 when nothing plays.
    float GetTime() const;

    /// Returns "Stop", "Prep", "Playing", "PlayEnd" or "Error".
    std::string GetStatus() const;
    std::string GetDebugString() const;

    // ---- How it sounds ----

    void SetVolume(float value);

    /// Filters out frequencies below `cofLow` and above `cofHi`. 0 to 1 stand for 20 Hz to 20 kHz; (0, 1) filters
    /// nothing.
    void SetBandpassFilterParameters(float cofLow, float cofHi);

    /// Sets the pitch in cents, in addition to the speed multiplier. Takes effect at once.
    void SetPitch(float pitch);
    void SetSpeedMultiplier(float speed);

    void SetAisacControl(const std::string& controlName, float value);
    void AdxUpdateAll();

    /// Sets how much the sound is muffled by obstacles between it and the listener, from 0 to 1. Takes effect at once.
    void SetOcclusion(float occlusion);
    float Occlusion() const { return m_occlusion; }

    /// Chooses a selector's label for this player. Takes effect at once.
    void SetSelectorLabel(const std::string& selector, const std::string& label);

    void SetMinMaxDistance(float minDistance, float maxDistance);
    void SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance);
    void Reset3DParameters();
    void AttachToAnalyzer(const Host::LevelMeter& analyzer);

    // ---- Interactive music ----

    /// Sets the block in which the next start begins.
    void SetFirstBlockIndex(int blockIndex);

    /// Requests the block that plays after the current one. -1 withdraws the request.
    void SetNextBlockIndex(int blockIndex);
    int GetCurrentBlockIndex() const;

    /// Returns the position on the cue's time line in milliseconds.
    std::int64_t GetSequencePosition() const;

    /// Returns the current bar and beat. For a cue without a beat, the last known ones.
    const BeatSyncInfo& GetBeatSyncInfo();

protected:
    void Init(const Host::Ref<FNSoundSource>& fnSoundSource, int playerId);

    /// Applies the object's position to the sound. Call it after moving the object.
    void Update3D();

private:
    Host::SoundPlayer& Player() const;

    int m_playerId = -1;
    Host::Ref<Host::SoundEmitter> m_source;
    Host::Playback m_lastPlayback;
    std::vector<Host::Playback> m_loops;  // some of them may be over
    std::string m_cueName;
    bool m_is2D = false;
    bool m_isLoop = false;
    float m_occlusion = 0;
    float m_centPitch = 0;
    float m_speedMultiplier = 1;
    BeatSyncInfo m_beatSyncInfo;
};

}  // namespace FNSound
