// One playback as the mixer runs it. The main thread makes it, hands it over, and drops it once it is over.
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

/// How a playback is to sound, worked out from everything that has a say in it.
struct VoiceSound {
    struct TrackVolume {
        int track = 0;
        float volume = 1;

        friend bool operator==(const TrackVolume&, const TrackVolume&) = default;
    };

    std::array<float, 2> ears{1, 1};
    double speed = 1;
    FrequencyBand band;
    std::array<float, MaxBuses> buses{};  // the share of each
    std::vector<TrackVolume> tracks;      // those that can be heard, by index
    bool isHeld = false;                  // time stands still

    friend bool operator==(const VoiceSound&, const VoiceSound&) = default;
};

/// Memory that all voices share while they are mixed, one after the other.
struct MixSpace {
    static constexpr int SourceFrames = 4096;

    std::array<std::array<float, BlockFrames>, 2> rows;  // the voice
    std::array<float, BlockFrames> track;                // one row of one of its tracks
    std::array<float, SourceFrames> source;              // samples of a wave that do not lie side by side
};

/// Measures what some playbacks sound like together.
struct LevelTap {
    std::array<std::array<float, BlockFrames>, 2> rows{};
    LevelWindow levels;
    LevelTap* next = nullptr;  // the mixer's list
};

class MixerVoice {
public:
    /// A voice with one row is placed by `ears`; with two, it keeps left and right apart.
    MixerVoice(std::uint32_t id, std::shared_ptr<const SoundScore> score, SoundScore::Place start, double startTime,
               int rowCount, VoiceSound sound, std::shared_ptr<LevelTap> tap);

    std::uint32_t Id() const { return m_id; }
    const SoundScore& Score() const { return *m_score; }
    int RowCount() const { return m_rowCount; }

    // Any thread.

    enum class State { New, Playing, Ended, Stopped };

    State Progress() const { return m_state.load(std::memory_order_acquire); }
    bool IsOver() const { return Progress() >= State::Ended; }

    /// Whether the samples of its beginning are there.
    bool IsReady() const;

    /// The place on the time line, the time played without jumps, and the section, at the end of the last block.
    double Position() const { return m_toldPosition.load(std::memory_order_relaxed); }
    double Played() const { return m_toldPlayed.load(std::memory_order_relaxed); }
    int Section() const { return m_toldSection.load(std::memory_order_relaxed); }
    double Speed() const { return m_toldSpeed.load(std::memory_order_relaxed); }

    // Mixer.

    /// Takes the new sound's memory and gives back the old one's.
    void Change(VoiceSound& sound);

    /// Fades out over so many frames, at least one block, and ends.
    void Release(double frames);

    /// Where to go at the end of the present block; -1 takes that back.
    void SetNextBlock(int block) { m_time.request = block; }

    /// Mixes one block into the buses and tells how things stand afterwards.
    State Mix(int count, std::int64_t clock, MixSpace& space, SoundBuses& buses, SoundReports& reports);

    /// Tells the other threads. Once it is over, the main thread may drop the voice at any moment.
    void EnterState(State state);

private:
    friend class SoundMixer;

    struct Time {
        int section = 0;
        double position = 0;
        double toldUntil = 0;  // tags and beats before it; a jump lands a little beyond its target
        double played = 0;
        int request = -1;
    };

    /// The part of a block that lies in one section.
    struct Stretch {
        int offset = 0;
        int count = 0;
        int blockCount = 0;
    };

    struct Rendered {
        int count = 0;  // 0: the samples have not come yet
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
    float m_level = 1;  // 0 while held, on its way to 0 while released
    double m_releaseFrames = 0;
    bool m_isReleased = false;
    MixerVoice* m_next = nullptr;  // the mixer's list

    std::atomic<State> m_state = State::New;
    std::atomic<double> m_toldPosition;
    std::atomic<double> m_toldPlayed;
    std::atomic<int> m_toldSection;
    std::atomic<double> m_toldSpeed;
};

}  // namespace Host
