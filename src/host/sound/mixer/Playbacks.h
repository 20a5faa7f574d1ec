// All that sounds, as the main thread sees it: it decides how each playback is to sound and orders it from the mixer.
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

/// What a player shares with its playbacks.
struct PlayerState {
    bool isPlaced = false;                        // false: heard without a place
    std::function<std::array<float, 2>()> place;  // empty once nobody moves it any more
    std::array<float, 2> ears{1, 1};              // what reaches them from there
    std::shared_ptr<LevelTap> tap;
    bool isPaused = false;
    bool hasPlayed = false;
    bool wasStopped = false;  // one of those that played last did not end by itself
};

struct PlaybackEntry {
    std::uint32_t id = 0;
    std::shared_ptr<PlayerState> player;
    std::shared_ptr<const SoundCue> cue;
    std::shared_ptr<const PlayerSettings> settings;
    std::shared_ptr<const SoundLabels> globalLabels;  // as they stood at the start
    std::shared_ptr<MixerVoice> voice;
    VoiceSound sound;         // as it was ordered
    bool isStopping = false;  // fades out, and is over then
    bool isCut = false;       // over for everybody but the mixer, which needs a block to fade it
    bool isStale = false;     // something that it depends on has changed

    bool IsLive() const { return !isCut && !voice->IsOver(); }
};

class Playbacks {
public:
    Playbacks(SoundDesk& desk, SoundMixer& mixer, WaveReader& reader)
        : m_desk(desk), m_mixer(mixer), m_reader(reader) {}

    /// Returns the new playback's id. `start` is empty when it would begin beyond the cue's end: then it is over.
    std::uint32_t Start(std::shared_ptr<PlayerState> player, std::shared_ptr<const SoundCue> cue,
                        std::shared_ptr<const SoundScore> score, std::shared_ptr<const PlayerSettings> settings,
                        std::optional<SoundScore::Place> start, double startTime);

    /// Null when it is over.
    PlaybackEntry* Find(std::uint32_t id);

    /// Those of one player that are not over, the oldest first.
    ScratchList<PlaybackEntry*> Of(const std::shared_ptr<PlayerState>& player);

    /// Fades it out over `releaseMs`, or else over its cue's release time.
    void Stop(PlaybackEntry& entry, std::optional<double> releaseMs = {});
    void StopNow(PlaybackEntry& entry);

    /// How these sound is worked out anew before the next block.
    void Refresh(const PlayerState& player);
    void RefreshAll();

    /// Asks where a player is heard, or all of them.
    void Place(PlayerState& player);
    void PlaceAll();

    void Order(SoundMixer::Order order) { m_orders.push_back(std::move(order)); }

    /// Hands over all orders since the last time.
    void SendOrders();

    /// The playbacks that the mixer has ended by now. They stay known until `Drop`, so that their tags have a name.
    std::vector<std::uint32_t> Ended() const;
    void Drop(const std::vector<std::uint32_t>& ids);

    /// Null once it was dropped.
    PlaybackEntry* Known(std::uint32_t id);

private:
    VoiceSound SoundOf(const PlaybackEntry& entry, int rowCount) const;
    void MakeRoom();
    void StopOthers(const SoundCue& cue);

    SoundDesk& m_desk;
    SoundMixer& m_mixer;
    WaveReader& m_reader;
    std::vector<std::unique_ptr<PlaybackEntry>> m_entries;  // by id
    std::vector<SoundMixer::Order> m_orders;
    std::uint32_t m_lastId = 0;
};

}  // namespace Host
