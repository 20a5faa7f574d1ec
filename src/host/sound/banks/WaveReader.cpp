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
constexpr std::chrono::milliseconds Nap(50);

/// The pieces of a track's wave that lie between two places on the time line.
void AddPieces(const SoundScore::Track& track, double from, double to, std::set<std::int64_t>& pieces) {
    const SoundWave& wave = *track.wave;
    const double ratio = static_cast<double>(wave.Rate()) / MixRate;
    const auto first = static_cast<std::int64_t>(std::floor((from - track.begin) * ratio)) / SoundWave::PieceFrames;
    const auto last = static_cast<std::int64_t>(std::ceil((to - track.begin) * ratio)) / SoundWave::PieceFrames;
    if (to < track.begin) {
        return;
    }
    for (std::int64_t index = std::max<std::int64_t>(first, 0); index <= std::min(last, wave.PieceCount() - 1);
         ++index) {
        pieces.insert(index);
    }
}

/// Everything that a playback can reach soon: what comes next, and the beginning of whatever it may jump to. Silent
/// tracks count as well, so that they can come in at any moment.
void AddReachable(const MixerVoice& voice, const SoundScore::Track& track, std::set<std::int64_t>& pieces) {
    const double ahead = AheadFrames * std::max(1.0, voice.Speed());
    const double position = voice.Position();
    AddPieces(track, position - BehindFrames, position + ahead, pieces);
    if (voice.Score().sections.size() > 1 || voice.Score().IsEndless()) {
        for (const auto& section : voice.Score().sections) {
            AddPieces(track, section.begin - BehindFrames, section.begin + ahead, pieces);
        }
    }
}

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
            m_isStopping = true;
        }
        m_news.notify_one();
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
        lock.unlock();
        Pass();
        lock.lock();
        m_news.wait_for(lock, Nap, [&] { return m_isStopping || !m_arrived.empty(); });
    }
}

void WaveReader::Pass() {
    const Wanted wanted = WhatIsWanted();
    for (const auto& [wave, pieces] : wanted) {
        Read(*wave, pieces);
    }
    for (const auto& [wave, pieces] : m_held) {
        const auto entry = wanted.find(wave);
        Drop(*wave, entry == wanted.end() ? std::set<std::int64_t>() : entry->second);
    }
    m_held = wanted;
    std::erase_if(m_held, [](const auto& entry) { return entry.first->IsKept(); });
    // A block that could still see a piece is over as soon as the mixer's clock has moved.
    std::erase_if(m_dropped, [&](const Dropped& each) { return each.clock != m_mixer.Clock(); });
}

WaveReader::Wanted WaveReader::WhatIsWanted() {
    {
        const std::scoped_lock lock(m_mutex);
        std::ranges::move(std::exchange(m_arrived, {}), std::back_inserter(m_voices));
    }
    std::erase_if(m_voices, [](const auto& voice) {
        return voice->IsOver() || std::ranges::all_of(voice->Score().tracks, IsWhole);
    });
    Wanted wanted;
    for (const auto& voice : m_voices) {
        for (const auto& track : voice->Score().tracks) {
            if (track.wave->IsKept()) {
                AddPieces(track, track.begin, track.End(), wanted[track.wave]);
            } else {
                AddReachable(*voice, track, wanted[track.wave]);
            }
        }
    }
    return wanted;
}

void WaveReader::Read(SoundWave& wave, const std::set<std::int64_t>& pieces) {
    for (const std::int64_t index : pieces) {
        if (!wave.HasPiece(index) && !wave.ReadPiece(index)) {
            const std::scoped_lock lock(m_mutex);
            m_errors.push_back(fmt::format("The wave '{}' is damaged.", wave.Name()));
        }
    }
}

void WaveReader::Drop(SoundWave& wave, const std::set<std::int64_t>& wanted) {
    for (std::int64_t index = 0; index < wave.PieceCount(); ++index) {
        if (wave.HasPiece(index) && !wanted.contains(index)) {
            auto piece = wave.TakePiece(index);
            m_dropped.push_back({std::move(piece), m_mixer.Clock()});
        }
    }
}

}  // namespace Host
