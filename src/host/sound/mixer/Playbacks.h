// The main thread's list of all playbacks. Computes the final settings of each one and sends them to the mixer.
#pragma once

#include "host/base/Scratch.h"
#include "host/sound/mixer/SoundDesk.h"
#include "host/sound/mixer/SoundMixer.h"

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Host {

class WaveReader;

/// The state that a player shares with its playbacks.
struct PlayerState {
    bool isPlaced = false;                        // false: not a 3D sound
    std::function<std::array<float, 2>()> place;  // returns the volume at each ear; empty once the owner is gone
    std::array<float, 2> ears{1, 1};              // the last result of `place`
    std::shared_ptr<LevelTap> tap;
    bool isPaused = false;
    bool hasPlayed = false;
    bool wasStopped = false;  // one of the last playbacks was stopped before its end
};

struct PlaybackEntry {
    std::uint32_t id = 0;
    std::shared_ptr<PlayerState> player;
    std::shared_ptr<const SoundCue> cue;
    std::shared_ptr<const PlayerSettings> settings;
    std::shared_ptr<const SoundLabels> globalLabels;  // as they stood at the start
    std::shared_ptr<MixerVoice> voice;
    VoiceSound sound;         // as last sent to the mixer
    bool isStopping = false;  // fading out after a stop
    bool isCut = false;       // counts as over, while the mixer still fades it out for one block
    bool isStale = false;     // `sound` must be computed again

    bool IsLive() const { return !isCut && !voice->IsOver(); }
};

class Playbacks {
public:
    Playbacks(SoundDesk& desk, SoundMixer& mixer, WaveReader& reader)
        : m_desk(desk), m_mixer(mixer), m_reader(reader) {}

    /// Starts a playback and returns its id. An empty `start` means a start beyond the cue's end: that playback is over
    /// at once.
    std::uint32_t Start(std::shared_ptr<PlayerState> player, std::shared_ptr<const SoundCue> cue,
                        std::shared_ptr<const SoundScore> score, std::shared_ptr<const PlayerSettings> settings,
                        std::optional<SoundScore::Place> start, double startTime);

    /// Returns the playback with this id, or null if it is over.
    PlaybackEntry* Find(std::uint32_t id);

    /// Returns the player's playbacks that are not over, the oldest first.
    ScratchList<PlaybackEntry*> Of(const std::shared_ptr<PlayerState>& player);

    /// Fades the playback out over `releaseMs`, or over its cue's release time if that is empty.
    void Stop(PlaybackEntry& entry, std::optional<double> releaseMs = {});
    void StopNow(PlaybackEntry& entry);

    /// Marks a player's playbacks, or all, so that their settings are computed again before the next block.
    void Refresh(const PlayerState& player);
    void RefreshAll();

    /// Updates the volume at each ear for one player, or for all.
    void Place(PlayerState& player);
    void PlaceAll();

    /// Sends the changed settings of all playbacks to the mixer, with all other orders.
    void SendOrders();

    /// Returns the playbacks that the mixer has ended. They stay available by `Known` until `Drop`, so that their last
    /// tags can still be reported.
    ScratchList<std::uint32_t> Ended() const;
    void Drop(const std::vector<std::uint32_t>& ids);

    /// Returns the playback with this id, also when it is over; null after `Drop`.
    PlaybackEntry* Known(std::uint32_t id);

private:
    Scratch<VoiceSound> SoundOf(const PlaybackEntry& entry, int rowCount) const;
    void MakeRoom();
    void StopOthers(const SoundCue& cue);

    SoundDesk& m_desk;
    SoundMixer& m_mixer;
    WaveReader& m_reader;
    std::vector<std::unique_ptr<PlaybackEntry>> m_entries;  // by id
    std::uint32_t m_lastId = 0;
};

}  // namespace Host
