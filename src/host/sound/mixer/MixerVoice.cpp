/*
 * Plays one score, block by block. `Mix` lets `Render` add the tracks into two rows, section by
 * section, and report the marks passed, then `Output` filters the rows and adds them to the buses
 * and the tap. Volumes are ramps across the block, from the settings last heard to the present
 * ones, so changes, pauses and releases fade. Missing samples hold the time line back until they
 * are loaded. `EnterState` makes the new time and state visible to other threads.
 */
#include "host/sound/mixer/MixerVoice.h"

#include "host/sound/mixer/SoundReports.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace Host {
namespace {

/// Samples that are worked out side by side. Blocks are whole groups.
constexpr int Group = 8;
// `ReadRow` rounds lengths up to whole groups, so a block of another size would be written past
// the end of the track buffer.
static_assert(BlockFrames % Group == 0);

// Its square is one half, so a mono sound at this volume in both ears has the same total power as
// at full volume in one.
constexpr float CentreVolume = std::numbers::sqrt2_v<float> / 2;

/// Where the samples for a stretch of output lie in a wave.
struct SourceRange {
    double place = 0;  // of the first one
    double step = 1;   // from one to the next

    bool IsCopy() const { return step == 1 && place == std::floor(place); }

    /// Neighbours included, which a place between two samples needs.
    std::int64_t First() const { return static_cast<std::int64_t>(std::floor(place)) - 1; }
    // The last place needs two samples after it, and the end is exclusive. From place 10.5 with
    // step 1, eight samples end at 17.5, which needs 16 to 19, so the end is 20.
    std::int64_t End(int count) const { return static_cast<std::int64_t>(std::floor(place + step * (count - 1))) + 3; }
};

// Converts from the time line, in mixer frames, to frames of the wave. At half the mixer's rate,
// 100 frames after the track's begin is place 50, with a step of 0.5. Before the track begins the
// place is negative.
SourceRange SourceOf(const SoundScore::Track& track, double position, double speed) {
    const double ratio = static_cast<double>(track.wave->Rate()) / MixRate;
    return {(position - track.begin) * ratio, speed * ratio};
}

bool IsThere(const SoundScore::Track& track, double position, double speed, int count) {
    const SourceRange range = SourceOf(track, position, speed);
    return track.wave->HasFrames(range.First(), range.End(count));
}

/// Reads samples along `place`, `step` apart, on a smooth curve through the four neighbours of each. It works on whole
/// groups, which the compiler turns into a few wide instructions.
void Resample(const float* source, double place, double step, int count, float* target) {
    constexpr double One = 4294967296.0;  // whole samples in the upper half, their fractions in the lower one
    auto at = static_cast<std::uint64_t>(place * One);
    const auto atStep = static_cast<std::uint64_t>(step * One);
    for (int i = 0; i < count; i += Group) {
        std::array<std::array<float, Group>, 4> near;
        std::array<float, Group> share;
        for (std::size_t k = 0; k < Group; ++k) {
            const float* const samples = source + (at >> 32);
            for (std::size_t each = 0; each < 4; ++each) {
                near[each][k] = samples[each];
            }
            // Drops the lowest bit of the fraction so that it fits a signed 32-bit number: one
            // half, 0x80000000, becomes 0x40000000, and times 2^-31 that is 0.5.
            share[k] = static_cast<float>(static_cast<std::int32_t>(at >> 1 & 0x7fffffff)) * 0x1p-31f;
            at += atStep;
        }
        for (std::size_t k = 0; k < Group; ++k) {
            // A cubic from near[1] at share 0 to near[2] at share 1. Its slope at each end is half
            // the difference of the samples on either side, so neighbouring pieces join without a
            // kink.
            const float slope = 0.5f * (near[2][k] - near[0][k]);
            const float nextSlope = 0.5f * (near[3][k] - near[1][k]);
            const float rise = near[2][k] - near[1][k];
            const float bend = 3 * rise - 2 * slope - nextSlope;
            const float twist = slope + nextSlope - 2 * rise;
            target[i + static_cast<int>(k)] = ((twist * share[k] + bend) * share[k] + slope) * share[k] + near[1][k];
        }
    }
}

/// Reads one channel of a wave along `range`. The result may lie in the wave itself.
const float* ReadRow(const SoundWave& wave, int channel, SourceRange range, int count, MixSpace& space) {
    if (range.IsCopy()) {
        return wave.Samples(channel, static_cast<std::int64_t>(range.place), count, space.source.data());
    }
    // The most frames whose source samples, neighbours included, fit the source buffer, in whole
    // groups. At step 2, 4092 / 2 = 2046 becomes 2040.
    const int most = static_cast<int>((MixSpace::SourceFrames - 4) / range.step) / Group * Group;
    for (int done = 0; done < count; done += most) {
        const int length = std::min((count - done + Group - 1) / Group * Group, most);
        const SourceRange part{range.place + range.step * done, range.step};
        // Reading begins one sample before the place, so `Resample` gets only the fraction of the
        // place and finds the earlier neighbour at index 0.
        const std::int64_t first = part.First();
        const float* const samples = wave.Samples(channel, first, part.End(length) - first, space.source.data());
        Resample(samples, part.place - std::floor(part.place), part.step, length, space.track.data() + done);
    }
    return space.track.data();
}

}  // namespace

// A start partway through begins at level 0 and fades in over the first block, as the wave may be
// cut at any height there; a start at time 0 keeps its attack. Marks before the start position
// count as told.
MixerVoice::MixerVoice(std::uint32_t id, std::shared_ptr<const SoundScore> score, SoundScore::Place start,
                       double startTime, int rowCount, VoiceSound sound, std::shared_ptr<LevelTap> tap)
    : m_id(id),
      m_score(std::move(score)),
      m_rowCount(rowCount),
      m_tap(std::move(tap)),
      m_sound(std::move(sound)),
      m_time{.section = start.section, .position = start.position, .toldUntil = start.position, .played = startTime},
      m_level(startTime > 0 ? 0.0f : 1.0f) {
    Publish();
}

// Uses the published position and speed rather than `m_time`, which belongs to the mixer's thread.
bool MixerVoice::IsReady() const {
    return std::ranges::all_of(m_score->tracks, [&](const SoundScore::Track& track) {
        return IsThere(track, Position(), Speed(), BlockFrames);
    });
}

void MixerVoice::Change(VoiceSound& sound) {
    // Only the first change since the last block saves the old settings. If A becomes B and then C
    // before a block is mixed, the ramp must run from A, which was heard, to C. A voice that has
    // not sounded yet needs no ramp.
    if (Progress() != State::New && !m_isChanging) {
        std::swap(m_before, m_sound);
        m_isChanging = true;
    }
    std::swap(m_sound, sound);
}

void MixerVoice::Release(double frames) {
    // A second release can shorten the fade but not lengthen it.
    m_releaseFrames = m_isReleased ? std::min(m_releaseFrames, frames) : frames;
    m_isReleased = true;
}

MixerVoice::State MixerVoice::Mix(int count, std::int64_t clock, MixSpace& space, SoundBuses& buses,
                                  SoundReports& reports) {
    const bool isHeld = m_sound.isHeld;
    // With nothing audible to fade out, a release ends the voice at once and a pause leaves it
    // where it is.
    if (m_level == 0 || Progress() == State::New) {
        if (m_isReleased) {
            return State::Stopped;
        }
        if (isHeld) {
            return Progress();
        }
    }
    const Time time = m_time;
    const VolumeRamp level{m_level, LevelAfter(count)};
    // A held block is played again after the pause, so telling its marks now would tell them
    // twice. A released voice tells no more marks.
    const auto [rendered, isOver] = Render(count, clock, space, isHeld || m_isReleased ? nullptr : &reports);
    // Nothing could be rendered. The level and the pending change stay as they are, so the fade
    // takes place in the first block that sounds.
    if (rendered == 0) {
        return m_isReleased ? State::Stopped : Progress();
    }
    Output(count, level, space, buses);
    m_level = level.to;
    m_isChanging = false;
    if (isHeld) {
        m_time = time;  // the fade into a pause plays ahead; time has not moved
    } else if (isOver) {
        return State::Ended;
    }
    return m_isReleased && m_level == 0 ? State::Stopped : State::Playing;
}

float MixerVoice::LevelAfter(int count) const {
    // A release no longer than the block ends within it; this also keeps a release of 0 frames out
    // of the division below.
    if (m_sound.isHeld || (m_isReleased && m_releaseFrames <= count)) {
        return 0;
    }
    // Falls evenly from full level: a release of 480 frames in blocks of 120 goes 1, 0.75, 0.5,
    // 0.25, 0. Without a release the target is full level, which fades a resumed voice in over one
    // block.
    return m_isReleased ? std::max(0.0f, m_level - static_cast<float>(count / m_releaseFrames)) : 1.0f;
}

MixerVoice::Rendered MixerVoice::Render(int count, std::int64_t clock, MixSpace& space, SoundReports* reports) {
    std::fill_n(space.rows[0].data(), count, 0.0f);
    std::fill_n(space.rows[1].data(), count, 0.0f);
    for (int done = 0; done < count;) {
        const auto& section = m_score->sections[static_cast<std::size_t>(m_time.section)];
        // Frames until the position reaches the section's end, rounded up. With 100 left at speed
        // 1.5 that is 67 frames, which cover 100.5; `LeaveSection` carries the 0.5 over.
        const double steps = std::ceil((section.end - m_time.position) / m_sound.speed);
        const int length = static_cast<int>(std::clamp(steps, 0.0, static_cast<double>(count - done)));
        // Must come before the marks are told and the time moves, so that a stretch without
        // samples can be tried again whole.
        if (!HasSamples(length)) {
            return {done, false};  // the rest follows when it has come
        }
        if (reports) {
            TellMarks(length, clock + done, *reports);
        }
        AddTracks({done, length, count}, space);
        m_time.position += length * m_sound.speed;
        m_time.played += length * m_sound.speed;
        done += length;
        if (m_time.position >= section.end && !LeaveSection()) {
            // At least 1, because `Mix` takes 0 to mean that samples are missing and would never
            // end the voice.
            return {std::max(done, 1), true};
        }
    }
    return {count, false};
}

bool MixerVoice::HasSamples(int count) const {
    const auto isThere = [&](const VoiceSound::TrackVolume& each) {
        return IsThere(m_score->tracks[static_cast<std::size_t>(each.track)], m_time.position, m_sound.speed, count);
    };
    // During a change the old tracks are still read for their fade-out, so their samples must be
    // there too.
    return std::ranges::all_of(m_sound.tracks, isThere) &&
           (!m_isChanging || std::ranges::all_of(m_before.tracks, isThere));
}

void MixerVoice::AddTracks(Stretch stretch, MixSpace& space) const {
    const auto add = [&](int track, VolumeRamp volume) {
        AddTrack(m_score->tracks[static_cast<std::size_t>(track)], stretch, volume, space);
    };
    if (!m_isChanging) {
        for (const auto& [track, volume] : m_sound.tracks) {
            add(track, {volume, volume});
        }
        return;
    }
    // Walks both lists in step, which needs them sorted by track. With 0 and 2 before and 1 and 2
    // now, track 0 fades out, 1 fades in, and 2 goes from its old volume to its new one.
    auto before = m_before.tracks.begin();
    for (const auto& [track, volume] : m_sound.tracks) {
        for (; before != m_before.tracks.end() && before->track < track; ++before) {
            add(before->track, {before->volume, 0});
        }
        const bool isInBoth = before != m_before.tracks.end() && before->track == track;
        add(track, {isInBoth ? before->volume : 0, volume});
        before += isInBoth;
    }
    for (; before != m_before.tracks.end(); ++before) {
        add(before->track, {before->volume, 0});
    }
}

void MixerVoice::AddTrack(const SoundScore::Track& track, Stretch stretch, VolumeRamp volume, MixSpace& space) const {
    const SoundWave& wave = *track.wave;
    const SourceRange range = SourceOf(track, m_time.position, m_sound.speed);
    // The track has ended before this stretch or begins after it.
    if (range.First() >= wave.Frames() || range.End(stretch.count) <= 0) {
        return;
    }
    // The ramp spans the whole block; a stretch takes its own piece, or the fade would start again
    // at every section border.
    volume = volume.Part(stretch.offset, stretch.offset + stretch.count, stretch.blockCount);
    const int channels = wave.Channels();
    const auto add = [&](int channel, std::size_t row, float share) {
        const float* const samples = ReadRow(wave, channel, range, stretch.count, space);
        AddRamped(space.rows[row].data() + stretch.offset, samples, stretch.count, volume * share);
    };
    if (m_rowCount == 1) {
        for (int channel = 0; channel < channels; ++channel) {
            // One row takes the average of the channels, so a stereo wave gives half of each.
            add(channel, 0, 1.0f / static_cast<float>(channels));
        }
    } else {
        add(0, 0, channels == 1 ? CentreVolume : 1.0f);
        add(channels == 1 ? 0 : 1, 1, channels == 1 ? CentreVolume : 1.0f);
    }
}

/// Tells the tags and beats that the next `count` frames pass. A mark on a border belongs to what comes after it, only
/// the time line's very end is heard with what was before.
void MixerVoice::TellMarks(int count, std::int64_t clock, SoundReports& reports) {
    const auto& section = m_score->sections[static_cast<std::size_t>(m_time.section)];
    // The last frame may step past the section's end, but marks out there belong to no part that
    // is played.
    const double until = std::min(m_time.position + count * m_sound.speed, section.end);
    // Starts where the last telling stopped, not at the position: after a jump the position
    // already lies a little beyond the section's begin, and a mark on the begin must still be
    // told.
    const double from = std::exchange(m_time.toldUntil, until);
    const bool isLast = until == m_score->Length() && NextSection() < 0;
    const auto clockAt = [&](double mark) {
        // A mark 30 frames ahead at speed 1.5 sounds 20 frames later; one just behind the position
        // is given the present clock.
        return clock + static_cast<std::int64_t>(std::max(0.0, mark - m_time.position) / m_sound.speed);
    };

    const auto& tags = m_score->tags;
    const auto end = isLast ? std::ranges::upper_bound(tags, until) : std::ranges::lower_bound(tags, until);
    for (auto tag = std::ranges::lower_bound(tags, from); tag < end; ++tag) {
        reports.Add({clockAt(*tag), m_id, static_cast<int>(tag - tags.begin())});
    }
    if (const auto& beat = m_score->beat) {
        const std::int64_t endBeat = beat->CountBefore(until);
        for (std::int64_t index = beat->CountBefore(from); index < endBeat; ++index) {
            const double mark = beat->begin + beat->length * static_cast<double>(index);
            reports.Add({clockAt(mark), m_id, SoundReport::IsBeat, index});
        }
    }
}

int MixerVoice::NextSection() const {
    return m_time.request >= 0 ? m_time.request : m_score->sections[static_cast<std::size_t>(m_time.section)].next;
}

// Returns false when nothing follows. The overshoot is kept so that loops stay in time: leaving an
// end of 1000 at 1000.5 for a begin of 200 gives 200.5, with marks told from 200 on. A request
// holds for one jump only.
bool MixerVoice::LeaveSection() {
    const int next = NextSection();
    if (next < 0) {
        return false;
    }
    const double beyond = m_time.position - m_score->sections[static_cast<std::size_t>(m_time.section)].end;
    m_time.section = next;
    m_time.toldUntil = m_score->sections[static_cast<std::size_t>(next)].begin;
    m_time.position = m_time.toldUntil + beyond;
    m_time.request = -1;
    return true;
}

void MixerVoice::Output(int count, VolumeRamp level, MixSpace& space, SoundBuses& buses) {
    const VoiceSound& before = m_isChanging ? m_before : m_sound;
    const std::array<float*, 2> rows{space.rows[0].data(), space.rows[1].data()};
    // Runs even if the voice turns out silent below, so that the filter's state follows the sound.
    // It needs no earlier band, as it spreads a change by itself.
    m_filter.Run(rows.data(), m_rowCount, count, m_sound.band);
    for (std::size_t ear = 0; ear < 2; ++ear) {
        const float* const row = rows[m_rowCount == 1 ? 0 : ear];
        const VolumeRamp volume = VolumeRamp{before.ears[ear], m_sound.ears[ear]} * level;
        if (volume.IsSilent()) {
            continue;
        }
        for (std::size_t bus = 0; bus < buses.Count(); ++bus) {
            const VolumeRamp share = volume * VolumeRamp{before.buses[bus], m_sound.buses[bus]};
            if (!share.IsSilent()) {
                AddRamped(buses.Row(bus, ear), row, count, share);
            }
        }
        // The tap gets the volume before the bus shares, so it measures the voice however it is
        // routed.
        if (m_tap) {
            AddRamped(m_tap->rows[ear].data(), row, count, volume);
        }
    }
}

void MixerVoice::Publish() {
    m_toldPosition.store(m_time.position, std::memory_order_relaxed);
    m_toldPlayed.store(m_time.played, std::memory_order_relaxed);
    m_toldSection.store(m_time.section, std::memory_order_relaxed);
    m_toldSpeed.store(m_sound.speed, std::memory_order_relaxed);
}

// The release store comes after the values, so a thread that reads the new state through
// `Progress` also sees them. It must stay the last access, as the voice may be destroyed right
// after it.
void MixerVoice::EnterState(State state) {
    Publish();
    m_state.store(state, std::memory_order_release);
}

}  // namespace Host
