// Plays cues:
//
//     SoundPlayer player;
//     player.SetCue(sheet, "BGM_hall");
//     player.SetVolume(0.5f);
//     const Playback playback = player.Start();       // sounds at half volume
//     player.SetVolume(1);
//     player.UpdateAll();                             // and only now at full volume
//
// Each start adds a playback; earlier ones go on. Volume, pitch, filter, controls and labels are kept on the player: a
// start takes them as they stand, a running playback hears changes only after `Update` or `UpdateAll`.
#pragma once

#include "host/sound/banks/SoundRecords.h"

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>

namespace Host {

class CueSheet;
class LevelMeter;
struct PlayerSettings;
struct PlayerState;
struct SoundCue;
struct SoundScore;

/// One start of a cue, named by its id. Once it is over, orders do nothing and answers are -1 or none.
class Playback {
public:
    Playback() = default;
    explicit Playback(std::uint32_t id) : m_id(id) {}

    /// `NoPlayback` when nothing was started. Ids are never given twice.
    std::uint32_t Id() const { return m_id; }

    /// True until it has ended or has faded out after a stop.
    bool IsPlaying() const;

    /// Stops this playback alone. It fades out over `seconds`, or over its cue's release time when that is 0 or less.
    void Stop(double seconds = 0) const;

    /// Whether it was stopped, and now only fades out.
    bool IsStopping() const;

    /// The block in which to go on at the end of the present one; -1 takes the request back.
    void SetNextBlock(int index) const;
    int Block() const;

    /// The place on the cue's time line.
    double PositionMs() const;

    /// None for a cue without a beat.
    std::optional<BeatPosition> Beat() const;

private:
    std::uint32_t m_id = NoPlayback;
};

class SoundPlayer {
public:
    SoundPlayer();
    SoundPlayer(const SoundPlayer&) = delete;
    SoundPlayer& operator=(const SoundPlayer&) = delete;

    ~SoundPlayer() { StopForGood(); }

    /// For the following starts. When the sheet has no such cue, or its recordings cannot be read, the player's status
    /// is `Error` until the next good cue.
    void SetCue(std::shared_ptr<CueSheet> sheet, std::string_view cue);

    Playback Start();

    /// Fades out over the cue's release time.
    void Stop();
    void StopNow();

    /// Also holds what is started meanwhile.
    void Pause(bool isPaused);
    bool IsPaused() const;

    PlayerStatus Status() const;

    /// How many of its playbacks are not over yet.
    int PlaybackCount() const;

    /// Returns its newest playback of the cue that is not over, or one with the id `NoPlayback`.
    Playback FindPlayback(std::string_view cue) const;

    /// The newest playback's start time and what it has played since, not wrapped by loops; 0 when nothing plays.
    double TimeMs() const;

    /// For the next start only. A time from `TimeMs` goes on at the same place.
    void SetStartTime(std::int64_t ms);
    void SetFirstBlock(int index);

    void SetVolume(float factor);

    /// Pitch and ratio are one speed, which moves tone and time together; the last one set holds. 1200 cents are an
    /// octave, or twice the speed.
    void SetPitch(float cents);
    void SetRatio(float factor);

    /// What lies outside the band is cut: 0 to 1 stand for 20 Hz to 20 kHz, and (0, 1) is the sound as it is.
    void SetBandPass(float low, float high);

    /// Lets a control act on this player whatever cue it plays.
    void AttachControl(std::string_view control);

    /// 0 to 1. A value for a control that the present cue lacks waits.
    void SetControl(std::string_view control, float value);
    void SetLabel(std::string_view selector, std::string_view label);

    /// Applies the settings to one playback of this player, or to all of them.
    void Update(Playback playback);
    void UpdateAll();

    // For components that have a player.

    /// A cue without a sheet.
    void SetRecording(std::shared_ptr<const SoundCue> cue, std::shared_ptr<const SoundScore> score);

    /// From here on the player is heard at a place: `place` answers what reaches each ear.
    void SetPlace(std::function<std::array<float, 2>()> place);

    /// Asks the place again, for all playbacks.
    void Place();

    /// The end of its owner: what it plays fades out where it was heard last.
    void StopForGood();

    /// Measures what is started from now on.
    void AttachMeter(const LevelMeter& meter);

private:
    PlayerSettings& Edit();

    std::shared_ptr<PlayerState> m_state;
    std::shared_ptr<PlayerSettings> m_settings;  // shared with the playbacks that took them
    std::shared_ptr<const SoundCue> m_cue;
    std::shared_ptr<const SoundScore> m_score;
    bool m_hasError = false;
    std::int64_t m_startMs = 0;
    int m_firstBlock = 0;
};

}  // namespace Host
