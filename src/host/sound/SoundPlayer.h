// Plays cues. This is where to begin when something shall be heard:
//
//     SoundPlayer player;
//     player.SetCue(sheet, "BGM_hall");
//     player.SetVolume(0.5f);
//     const Playback playback = player.Start();       // sounds at half volume
//     player.SetVolume(1);
//     player.UpdateAll();                             // and only now at full volume
//
// Each start adds a playback; earlier ones continue. Volume, pitch, filter, controls and labels are settings of the
// player. A new playback starts with them; a running one receives changes only by `Update` or `UpdateAll`.
#pragma once

#include "host/base/Scratch.h"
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

/// A handle to one started cue. Once the playback is over, `Stop` and `SetNextBlock` do nothing, and the getters return
/// false, -1 or nothing.
class Playback {
public:
    Playback() = default;
    explicit Playback(std::uint32_t id) : m_id(id) {}

    /// Returns the playback's id, or `NoPlayback` if nothing was started. Ids are never reused.
    std::uint32_t Id() const { return m_id; }

    /// Whether the playback can still be heard: it has not ended, nor faded out after a stop.
    bool IsPlaying() const;

    /// Stops only this playback. It fades out over `seconds`, or over its cue's release time if `seconds` is 0 or less.
    void Stop(double seconds = 0) const;

    /// Whether the playback was stopped and is fading out.
    bool IsStopping() const;

    /// Requests the block that plays after the current one. -1 withdraws the request.
    void SetNextBlock(int index) const;

    /// Returns the index of the current block, or -1 for a cue without blocks.
    int Block() const;

    /// Returns the position on the cue's time line in milliseconds.
    double PositionMs() const;

    /// Returns the current bar and beat, or nothing for a cue without a beat.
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

    /// Sets the cue that `Start` plays. If the sheet has no such cue, or its recordings cannot be read, the player's
    /// status is `Error` until a valid cue is set.
    void SetCue(std::shared_ptr<CueSheet> sheet, std::string_view cue);

    /// Starts the cue. The playback's id is `NoPlayback` if no valid cue is set.
    Playback Start();

    /// Stops all playbacks of this player. Each fades out over its cue's release time.
    void Stop();

    /// Stops all playbacks of this player without their release time.
    void StopNow();

    /// Pauses or resumes all playbacks. What is started on a paused player waits until it is resumed.
    void Pause(bool isPaused);
    bool IsPaused() const;

    PlayerStatus Status() const;

    /// Returns the cue of each playback that is not over, the oldest first.
    ScratchList<std::string_view> PlayingCues() const;

    /// Returns the newest playback of this cue that is not over. Its id is `NoPlayback` if there is none.
    Playback FindPlayback(std::string_view cue) const;

    /// Returns how far the newest playback has come, in milliseconds: its start time plus the time played since. Loops
    /// do not reset it. 0 when nothing plays.
    double TimeMs() const;

    /// Sets where the next start begins; later ones begin at 0 again. With a time from `TimeMs`, it resumes there.
    void SetStartTime(std::int64_t ms);

    /// Sets the block in which the next start begins; later ones begin in the first block again.
    void SetFirstBlock(int index);

    /// 1 is the recording's own volume.
    void SetVolume(float factor);

    /// Both set the playback speed, which changes tone and tempo together; the last call counts. 1200 cents are one
    /// octave, the same as a ratio of 2.
    void SetPitch(float cents);
    void SetRatio(float factor);

    /// Filters out the frequencies below `low` and above `high`. 0 to 1 stand for 20 Hz to 20 kHz; (0, 1) filters
    /// nothing.
    void SetBandPass(float low, float high);

    /// Applies a control of the sound project to this player, even if its cue does not use that control.
    void AttachControl(std::string_view control);

    /// Sets a control to a value from 0 to 1. If the current cue has no such control, later cues that have it use it.
    void SetControl(std::string_view control, float value);

    /// Chooses a selector's label, which decides which tracks of a cue are heard.
    void SetLabel(std::string_view selector, std::string_view label);

    /// Applies the player's current settings to one of its running playbacks, or to all of them.
    void Update(Playback playback);
    void UpdateAll();

    // For components that own a player.

    /// Sets a cue that belongs to no sheet, such as a plain recording.
    void SetRecording(std::shared_ptr<const SoundCue> cue, std::shared_ptr<const SoundScore> score);

    /// Makes the player's sounds positional. `place` returns the volume at the left and the right ear.
    void SetPlace(std::function<std::array<float, 2>()> place);

    /// Calls the function given to `SetPlace` again and applies its result to all playbacks.
    void Place();

    /// Called when the owner is destroyed: all playbacks fade out at their last position.
    void StopForGood();

    /// Lets `meter` measure the playbacks that are started from now on.
    void AttachMeter(const LevelMeter& meter);

private:
    PlayerSettings& Edit();

    std::shared_ptr<PlayerState> m_state;
    std::shared_ptr<PlayerSettings> m_settings;  // shared with the playbacks that took them
    std::shared_ptr<PlayerSettings> m_earlierSettings;
    std::shared_ptr<const SoundCue> m_cue;
    std::shared_ptr<const SoundScore> m_score;
    bool m_hasError = false;
    std::int64_t m_startMs = 0;
    int m_firstBlock = 0;
};

}  // namespace Host
