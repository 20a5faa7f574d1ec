/*
 * Keeps the samples near each playback loaded. Each pass collects the wanted pieces of all voices,
 * loads those that are missing, and unloads held pieces that are no longer wanted. New voices come
 * in through `m_arrived` under the mutex; the other lists belong to whoever runs the passes, which
 * is the thread or, without one, the caller. Unloaded pieces wait in `m_dropped` until the mixer's
 * clock moves.
 */
#include "host/sound/banks/WaveReader.h"

#include "host/sound/mixer/SoundMixer.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdint>

namespace Host {
namespace {

constexpr double AheadFrames = 1.0 * MixRate;
constexpr double BehindFrames = 64;  // neighbours of the present sample
// Playbacks move on without a notification, so the thread must wake by itself well within the time
// that is read ahead.
constexpr std::chrono::milliseconds Nap(50);

// Pieces of kept waves are not unloaded here, so once this is true, the track needs no more
// reading.
bool IsWhole(const SoundScore::Track& track) {
    return track.wave->IsKept() && track.wave->HasFrames(0, track.wave->Frames());
}

}  // namespace

void WaveReader::Follow(std::shared_ptr<const MixerVoice> voice) {
    if (std::ranges::all_of(voice->Score().tracks, IsWhole)) {
        return;
    }
    {
        const std::scoped_lock lock(m_mutex);
        m_arrived.push_back(std::move(voice));
    }
    m_news.notify_one();
    // Without a thread, this loads the first samples before the call returns.
    ReadInPlace();
}

void WaveReader::ReadInPlace() {
    if (!m_thread.joinable()) {
        Pass();
    }
}

void WaveReader::StartThread() {
    if (!m_thread.joinable()) {
        m_isStopping = false;
        m_thread = std::thread([this] { Run(); });
    }
}

void WaveReader::StopThread() {
    if (m_thread.joinable()) {
        {
            const std::scoped_lock lock(m_mutex);
            // Set under the mutex, so that the change cannot fall between the thread's check and
            // its wait and be missed.
            m_isStopping = true;
        }
        m_news.notify_one();
        // After the join, the lists without a lock belong to the calling thread again.
        m_thread.join();
    }
}

std::vector<std::string> WaveReader::TakeErrors() {
    const std::scoped_lock lock(m_mutex);
    return std::exchange(m_errors, {});
}

void WaveReader::Run() {
    std::unique_lock lock(m_mutex);
    while (!m_isStopping) {
        // `Pass` locks the mutex itself where it needs it, and reading files must not block
        // `Follow`.
        lock.unlock();
        Pass();
        lock.lock();
        m_news.wait_for(lock, Nap, [&] { return m_isStopping || !m_arrived.empty(); });
    }
}

void WaveReader::Pass() {
    FindWanted();
    LoadWanted();
    DropUnwanted();
    // What was wanted in this pass is what the next one compares with. Kept waves are then taken
    // out of the list, so `DropUnwanted` never unloads them.
    m_held.swap(m_wanted);
    m_wanted.clear();
    std::erase_if(m_held, [](const Part& part) { return part.wave->IsKept(); });
    // A block that could still see a piece is over as soon as the mixer's clock has moved.
    std::erase_if(m_dropped, [&](const Dropped& each) { return each.clock != m_mixer.Clock(); });
}

void WaveReader::FindWanted() {
    {
        const std::scoped_lock lock(m_mutex);
        std::ranges::move(m_arrived, std::back_inserter(m_voices));
        m_arrived.clear();
    }
    // A voice that is over adds no parts, so its streamed pieces are unloaded in this same pass
    // unless another voice wants them.
    std::erase_if(m_voices, [](const auto& voice) {
        return voice->IsOver() || std::ranges::all_of(voice->Score().tracks, IsWhole);
    });
    for (const auto& voice : m_voices) {
        for (const auto& track : voice->Score().tracks) {
            if (track.wave->IsKept()) {
                AddParts(track, track.begin, track.End());
            } else {
                AddReachable(*voice, track);
            }
        }
    }
    // Voices can share pieces. Sorting brings repeated ones together, and the binary search in
    // `DropUnwanted` relies on the order.
    std::ranges::sort(m_wanted);
    const auto repeated = std::ranges::unique(m_wanted);
    m_wanted.erase(repeated.begin(), repeated.end());
}

/// Adds everything that a playback can reach soon: what comes next, and the beginning of whatever it may jump to.
/// Silent tracks count as well, so that they can come in at any moment.
void WaveReader::AddReachable(const MixerVoice& voice, const SoundScore::Track& track) {
    // At double speed, a second of output uses two seconds of the time line. Slower playbacks
    // still get the full second.
    const double ahead = AheadFrames * std::max(1.0, voice.Speed());
    const double position = voice.Position();
    AddParts(track, position - BehindFrames, position + ahead);
    if (voice.Score().sections.size() > 1 || voice.Score().IsEndless()) {
        for (const auto& section : voice.Score().sections) {
            AddParts(track, section.begin - BehindFrames, section.begin + ahead);
        }
    }
}

/// Adds the pieces of a track's wave that lie between two positions on the time line.
void WaveReader::AddParts(const SoundScore::Track& track, double from, double to) {
    if (to < track.begin) {
        return;
    }
    const SoundWave& wave = *track.wave;
    // Converts from the mixer's rate to the wave's. For a wave with half that rate, 40000 frames
    // after the track's begin is frame 20000, in piece 1.
    const double ratio = static_cast<double>(wave.Rate()) / MixRate;
    const auto first = static_cast<std::int64_t>(std::floor((from - track.begin) * ratio)) / SoundWave::PieceFrames;
    const auto last = static_cast<std::int64_t>(std::ceil((to - track.begin) * ratio)) / SoundWave::PieceFrames;
    // Positions before the wave's begin or after its end are cut to the pieces that exist.
    const std::int64_t end = std::min(last + 1, wave.PieceCount());
    for (std::int64_t index = std::max<std::int64_t>(first, 0); index < end; ++index) {
        m_wanted.push_back({track.wave, index});
    }
}

void WaveReader::LoadWanted() {
    for (const auto& [wave, index] : m_wanted) {
        // A damaged piece is stored with silence, so it is not read again in each pass, and its
        // error is noted once per load.
        if (!wave->HasPiece(index) && !wave->ReadPiece(index)) {
            const std::scoped_lock lock(m_mutex);
            m_errors.push_back(fmt::format("The wave '{}' is damaged.", wave->Name()));
        }
    }
}

void WaveReader::DropUnwanted() {
    for (const Part& part : m_held) {
        if (!std::ranges::binary_search(m_wanted, part)) {
            // The piece is taken out before the clock is read, as braces evaluate from left to
            // right. A block that starts later cannot find the piece, so a moved clock means that
            // no block still uses it.
            m_dropped.push_back({part.wave->TakePiece(part.index), m_mixer.Clock()});
        }
    }
}

}  // namespace Host
