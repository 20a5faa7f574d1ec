// One playback inside the mixer. The main thread creates it, hands it to the mixer, and destroys it once it is over.
#pragma once

#include "host/sound/mixer/BandFilter.h"
#include "host/sound/mixer/SoundBuses.h"
#include "host/sound/mixer/SoundScore.h"
#include "host/sound/mixer/VolumeRamp.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <memory>
#include <vector>

namespace Host {

class SoundReports;

/// The final settings of a playback, computed from its cue, its player, and the project's categories and controls.
struct VoiceSound {
    struct TrackVolume {
        int track = 0;
        float volume = 1;

        friend bool operator==(const TrackVolume&, const TrackVolume&) = default;
    };

    std::array<float, 2> ears{1, 1};
    double speed = 1;
    FrequencyBand band;
    std::array<float, MaxBuses> buses{};  // how much each bus receives
    std::vector<TrackVolume> tracks;      // only audible tracks, sorted by index
    bool isHeld = false;                  // paused

    friend bool operator==(const VoiceSound&, const VoiceSound&) = default;
};

/// Temporary buffers for mixing. All voices share them, as they are mixed one after the other.
struct MixSpace {
    static constexpr int SourceFrames = 4096;

    std::array<std::array<float, BlockFrames>, 2> rows;  // the voice's mixed channels
    std::array<float, BlockFrames> track;                // one channel of one track
    std::array<float, SourceFrames> source;              // a copy of samples that are not contiguous in memory
};

/// Measures the level of a group of playbacks together.
struct LevelTap {
    std::array<std::array<float, BlockFrames>, 2> rows{};
    LevelWindow levels;
    LevelTap* next = nullptr;  // in the mixer's list
};

class MixerVoice {
public:
    /// With a `rowCount` of 1 the voice is mono, and `VoiceSound::ears` pans it; with 2 it is stereo.
    MixerVoice(std::uint32_t id, std::shared_ptr<const SoundScore> score, SoundScore::Place start, double startTime,
               int rowCount, VoiceSound sound, std::shared_ptr<LevelTap> tap);

    std::uint32_t Id() const { return m_id; }
    const SoundScore& Score() const { return *m_score; }
    int RowCount() const { return m_rowCount; }

    // May be called from any thread.

    enum class State { New, Playing, Ended, Stopped };

    State Progress() const { return m_state.load(std::memory_order_acquire); }
    bool IsOver() const { return Progress() >= State::Ended; }

    /// Whether the first samples have been loaded.
    bool IsReady() const;

    /// The position on the cue's time line, the total time played (both in frames), and the section; all as they were
    /// at the end of the last block.
    double Position() const { return m_toldPosition.load(std::memory_order_relaxed); }
    double Played() const { return m_toldPlayed.load(std::memory_order_relaxed); }
    int Section() const { return m_toldSection.load(std::memory_order_relaxed); }
    double Speed() const { return m_toldSpeed.load(std::memory_order_relaxed); }

    // Called by the mixer.

    /// Applies new settings. Swaps them with the old ones, so that the mixer's thread neither allocates nor frees
    /// memory.
    void Change(VoiceSound& sound);

    /// Fades out over `frames`, but at least one block, and then ends.
    void Release(double frames);

    /// Requests the block that plays after the current one. -1 withdraws the request.
    void SetNextBlock(int block) { m_time.request = block; }

    /// Mixes `count` frames into the buses and returns the state afterwards.
    State Mix(int count, std::int64_t clock, MixSpace& space, SoundBuses& buses, SoundReports& reports);

    /// Publishes the state to the other threads. After `Ended` or `Stopped`, the main thread may destroy the voice at
    /// any moment.
    void EnterState(State state);

private:
    friend class SoundMixer;

    struct Time {
        int section = 0;
        double position = 0;
        double toldUntil = 0;  // tags and beats before this position have been reported
        double played = 0;
        int request = -1;
    };

    /// The part of a mixer block that lies in one section.
    struct Stretch {
        int offset = 0;
        int count = 0;
        int blockCount = 0;
    };

    struct Rendered {
        int count = 0;  // 0: the samples are not loaded yet
        bool isOver = false;
    };

    Rendered Render(int count, std::int64_t clock, MixSpace& space, SoundReports* reports);
    bool HasSamples(int count) const;
    void AddTracks(Stretch stretch, MixSpace& space) const;
    void AddTrack(const SoundScore::Track& track, Stretch stretch, VolumeRamp volume, MixSpace& space) const;
    void TellMarks(int count, std::int64_t clock, SoundReports& reports);
    int NextSection() const;
    bool LeaveSection();
    void Output(int count, VolumeRamp level, MixSpace& space, SoundBuses& buses);
    float LevelAfter(int count) const;
    void Publish();

    const std::uint32_t m_id;
    const std::shared_ptr<const SoundScore> m_score;
    const int m_rowCount;
    const std::shared_ptr<LevelTap> m_tap;

    VoiceSound m_before;  // at the end of the last block
    VoiceSound m_sound;
    bool m_isChanging = false;
    Time m_time;
    BandFilter m_filter;
    float m_level = 1;  // 0 while paused, falls to 0 after `Release`
    double m_releaseFrames = 0;
    bool m_isReleased = false;
    MixerVoice* m_next = nullptr;  // in the mixer's list

    std::atomic<State> m_state = State::New;
    std::atomic<double> m_toldPosition;
    std::atomic<double> m_toldPlayed;
    std::atomic<int> m_toldSection;
    std::atomic<double> m_toldSpeed;
};

}  // namespace Host
