/*
 * Keeps an entry for each playback beside its voice in the mixer. Whatever acts on a voice goes
 * out as an order that shares ownership of it, so the voice outlives its entry if need be. Changes
 * to a player only mark entries stale; `SendOrders` then computes their settings and sends those
 * that differ. Over playbacks stay in the list until `Drop`.
 */
#include "host/sound/mixer/Playbacks.h"

#include "host/sound/banks/WaveReader.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <numbers>
#include <optional>
#include <string>

namespace Host {
namespace {

constexpr std::ptrdiff_t MostPlaybacks = 128;

/// One row is enough for a sound that is placed, or that has nothing but mono recordings.
int RowCountOf(const PlayerState& player, const SoundCue& cue, const SoundScore& score) {
    const auto isMono = [](const SoundScore::Track& track) { return track.wave->Channels() == 1; };
    // A placed sound is panned by the volumes at the ears, which a single row can feed.
    return (player.isPlaced && cue.isPlaced) || std::ranges::all_of(score.tracks, isMono) ? 1 : 2;
}

bool HasOneOf(const std::vector<std::string>& names, const std::vector<std::string>& wanted) {
    return std::ranges::find_first_of(names, wanted) != names.end();
}

}  // namespace

std::uint32_t Playbacks::Start(std::shared_ptr<PlayerState> player, std::shared_ptr<const SoundCue> cue,
                               std::shared_ptr<const SoundScore> score, std::shared_ptr<const PlayerSettings> settings,
                               std::optional<SoundScore::Place> start, double startTime) {
    do {
        // The number may wrap around, so both reserved values are skipped.
        ++m_lastId;
    } while (m_lastId == NoPlayback || m_lastId == ~NoPlayback);
    // Runs before the new entry is in the list, so a cue that stops its own name or category does
    // not stop itself.
    StopOthers(*cue);
    // An earlier stop is remembered only while another playback of this player is still live.
    player->wasStopped = player->wasStopped && !Of(player).empty();
    player->hasPlayed = true;
    // The id gets no entry, so `Find` returns null for it from the start.
    if (!start) {
        return m_lastId;
    }
    MakeRoom();
    // The ears must be up to date before the first settings are computed, or the sound would begin
    // at an old place.
    Place(*player);

    auto entry = std::make_unique<PlaybackEntry>(
        PlaybackEntry{m_lastId, player, std::move(cue), std::move(settings), m_desk.GlobalLabels(), {}, {}});
    const int rowCount = RowCountOf(*player, *entry->cue, *score);
    entry->sound = SoundOf(*entry, rowCount);
    entry->voice = std::make_shared<MixerVoice>(m_lastId, std::move(score), *start, startTime, rowCount, entry->sound,
                                                player->tap);
    m_mixer.Order([voice = entry->voice](SoundMixer& mixer) { mixer.Start(*voice); });
    m_reader.Follow(entry->voice);
    m_entries.push_back(std::move(entry));
    return m_lastId;
}

/// Ends the oldest playback that does not loop, or the oldest of all, when there are as many as can sound at once.
void Playbacks::MakeRoom() {
    const auto lives = [](const auto& entry) { return entry->IsLive(); };
    if (std::ranges::count_if(m_entries, lives) < MostPlaybacks) {
        return;
    }
    // Entries stand in the order of their start, so the first match is the oldest.
    auto victim = std::ranges::find_if(
        m_entries, [&](const auto& entry) { return lives(entry) && !entry->voice->Score().IsEndless(); });
    if (victim == m_entries.end()) {
        victim = std::ranges::find_if(m_entries, lives);
    }
    StopNow(**victim);
}

void Playbacks::StopOthers(const SoundCue& cue) {
    for (const auto& entry : m_entries) {
        // Matches the entry's cue by name or by any shared category.
        if (HasOneOf(cue.stopsCues, {entry->cue->name}) || HasOneOf(entry->cue->categories, cue.stopsCategories)) {
            Stop(*entry);
        }
    }
}

PlaybackEntry* Playbacks::Find(std::uint32_t id) {
    PlaybackEntry* const entry = Known(id);
    return entry && entry->IsLive() ? entry : nullptr;
}

PlaybackEntry* Playbacks::Known(std::uint32_t id) {
    const auto found = std::ranges::find(m_entries, id, [](const auto& entry) { return entry->id; });
    return found == m_entries.end() ? nullptr : found->get();
}

ScratchList<PlaybackEntry*> Playbacks::Of(const std::shared_ptr<PlayerState>& player) {
    ScratchList<PlaybackEntry*> found;
    for (const auto& entry : m_entries) {
        if (entry->player == player && entry->IsLive()) {
            found.push_back(entry.get());
        }
    }
    return found;
}

void Playbacks::Stop(PlaybackEntry& entry, std::optional<double> releaseMs) {
    entry.player->wasStopped = true;
    entry.isStopping = true;
    const double frames = FramesOfMs(releaseMs.value_or(entry.cue->releaseMs));
    m_mixer.Order([voice = entry.voice, frames](SoundMixer&) { voice->Release(frames); });
}

// Unlike `Stop`, takes the entry out of the live ones at once, so `MakeRoom` has its free place
// although the voice still fades for one block.
void Playbacks::StopNow(PlaybackEntry& entry) {
    entry.player->wasStopped = true;
    entry.isCut = true;
    m_mixer.Order([voice = entry.voice](SoundMixer&) { voice->Release(0); });
}

void Playbacks::RefreshAll() {
    for (const auto& entry : m_entries) {
        entry->isStale = true;
    }
}

void Playbacks::Refresh(const PlayerState& player) {
    for (const auto& entry : m_entries) {
        // Adds to the mark and never clears it, so an earlier refresh is not lost.
        entry->isStale |= entry->player.get() == &player;
    }
}

void Playbacks::Place(PlayerState& player) {
    if (!player.place) {
        return;
    }
    const auto ears = player.place();
    // Unchanged ears mark nothing, which spares the player's playbacks a new computation.
    if (ears != player.ears) {
        player.ears = ears;
        Refresh(player);
    }
}

void Playbacks::PlaceAll() {
    for (const auto& entry : m_entries) {
        Place(*entry->player);
    }
}

void Playbacks::SendOrders() {
    for (const auto& entry : m_entries) {
        // The exchange comes first, so the mark is cleared even on a playback that is over.
        if (!std::exchange(entry->isStale, false) || !entry->IsLive()) {
            continue;
        }
        Scratch<VoiceSound> sound = SoundOf(*entry, entry->voice->RowCount());
        if (sound != entry->sound) {
            entry->sound = sound;
            m_mixer.Order(
                [voice = entry->voice, sound = std::move(sound)](SoundMixer&) mutable { voice->Change(sound); });
        }
    }
    m_mixer.SendOrders();
}

Scratch<VoiceSound> Playbacks::SoundOf(const PlaybackEntry& entry, int rowCount) const {
    constexpr float Centre = std::numbers::sqrt2_v<float> / 2;
    // Without a place, a single row goes to both ears at about 0.707 each, which matches what
    // `MixerVoice` gives a mono wave in two rows.
    const float unplaced = rowCount == 1 ? Centre : 1.0f;
    const bool isPlaced = entry.player->isPlaced && entry.cue->isPlaced;
    Scratch<VoiceSound> sound = m_desk.SoundOf(*entry.cue, *entry.settings, *entry.globalLabels,
                                               isPlaced ? entry.player->ears : std::array{unplaced, unplaced});
    sound.isHeld = entry.player->isPaused || m_desk.IsHeld(*entry.cue);
    return sound;
}

ScratchList<std::uint32_t> Playbacks::Ended() const {
    ScratchList<std::uint32_t> ended;
    for (const auto& entry : m_entries) {
        if (entry->voice->IsOver()) {
            ended.push_back(entry->id);
        }
    }
    return ended;
}

void Playbacks::Drop(const std::vector<std::uint32_t>& ids) {
    // The search needs ascending ids; `Ended` returns them in list order, which is by id.
    std::erase_if(m_entries, [&](const auto& entry) { return std::ranges::binary_search(ids, entry->id); });
}

}  // namespace Host
