/*
 * Controls playbacks that the running sound system keeps. A Playback looks its entry up by id in
 * each method here, so a handle whose sound has ended simply finds nothing. A SoundPlayer picks a
 * cue and its score, collects settings and starts playbacks, which are found again through the
 * player's shared state. Changed settings count for later starts; Update or UpdateAll passes them
 * to sounds that already run. Pause and place sit in the shared state instead.
 */
#include "host/sound/SoundPlayer.h"

#include "host/base/Errors.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/banks/CueSheet.h"
#include "host/sound/mixer/LevelMeter.h"
#include "host/sound/mixer/Playbacks.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <string>

namespace Host {
namespace {

Playbacks& All() {
    return SoundSystem::Running().AllPlaybacks();
}

}  // namespace

bool Playback::IsPlaying() const {
    return All().Find(m_id) != nullptr;
}

// Half a second is passed on as 500 ms. With zero or less no time is passed, as in
// SoundPlayer::Stop.
void Playback::Stop(double seconds) const {
    if (PlaybackEntry* const entry = All().Find(m_id)) {
        All().Stop(*entry, seconds > 0 ? std::optional(seconds * 1000) : std::nullopt);
    }
}

bool Playback::IsStopping() const {
    const PlaybackEntry* const entry = All().Find(m_id);
    return entry && entry->isStopping;
}

// With three blocks, 2 is taken, 3 is ignored and -5 becomes -1. The voice is changed by an order
// to the mixer and not directly here.
void Playback::SetNextBlock(int index) const {
    const PlaybackEntry* const entry = All().Find(m_id);
    if (!entry || !entry->voice->Score().hasBlocks || index >= std::ssize(entry->cue->blocks)) {
        return;
    }
    SoundSystem::Running().Mixer().Order(
        [voice = entry->voice, index](SoundMixer&) { voice->SetNextBlock(std::max(index, -1)); });
}

// Gives -1 for an ended playback as well as for a score without blocks.
int Playback::Block() const {
    const PlaybackEntry* const entry = All().Find(m_id);
    return entry && entry->voice->Score().hasBlocks ? entry->voice->Section() : -1;
}

double Playback::PositionMs() const {
    const PlaybackEntry* const entry = All().Find(m_id);
    return entry ? MsOfFrames(entry->voice->Position()) : -1;
}

std::optional<BeatPosition> Playback::Beat() const {
    const PlaybackEntry* const entry = All().Find(m_id);
    if (!entry || !entry->cue->beat) {
        return std::nullopt;
    }
    // Relies on the score having a beat whenever its cue has one.
    const SoundScore::Beat& beat = *entry->voice->Score().beat;
    // With a begin of 1000, a length of 500 and a position of 2250, this gives 2.5 beats.
    // Positions before the first beat count as 0.
    const double beats = std::max(0.0, (entry->voice->Position() - beat.begin) / beat.length);
    return BeatAt(*entry->cue->beat, beats);
}

SoundPlayer::SoundPlayer() : m_state(std::make_shared<PlayerState>()), m_settings(std::make_shared<PlayerSettings>()) {}

// The system may have ended before the player's owner; then there is nothing left to stop. The
// place function is dropped in both cases, as it may refer to that owner.
void SoundPlayer::StopForGood() {
    if (SoundSystem::IsRunning()) {
        Stop();
    }
    m_state->place = nullptr;
}

void SoundPlayer::SetCue(std::shared_ptr<CueSheet> sheet, std::string_view cue) {
    m_cue = sheet ? sheet->Find(cue) : nullptr;
    // The old score goes first, so that a failure does not leave the player with the sound of an
    // earlier cue. Start then returns an empty playback, and Status reports the error.
    m_score = nullptr;
    try {
        if (!m_cue) {
            // Thrown into the handler below, so that a missing cue and a failing ScoreOf are
            // reported in the same way.
            throw MissingKeyException(
                fmt::format("The sheet '{}' has no cue '{}'.", sheet ? sheet->Name() : "none", cue));
        }
        m_score = sheet->ScoreOf(*m_cue);
    } catch (const Exception& failure) {
        SoundSystem::Running().ReportError(failure.Message());
    }
    m_hasError = !m_score;
}

void SoundPlayer::SetRecording(std::shared_ptr<const SoundCue> cue, std::shared_ptr<const SoundScore> score) {
    m_cue = std::move(cue);
    m_score = std::move(score);
    m_hasError = false;
}

Playback SoundPlayer::Start() {
    if (!m_score) {
        return Playback();
    }
    const int blocks = static_cast<int>(m_score->sections.size());
    // First block and start time hold for one start and are reset by it. A call without a score
    // returns earlier and leaves them for the next.
    const int first = std::exchange(m_firstBlock, 0);
    const double time = FramesOfMs(static_cast<double>(std::exchange(m_startMs, 0)));
    // A block outside the score falls back to the first: with 3 sections, both 3 and -1 start at
    // section 0.
    const auto place = m_score->PlaceAfter(first >= 0 && first < blocks ? first : 0, time);
    // The playback shares m_settings from here on, which makes the next setter work on a copy.
    return Playback(All().Start(m_state, m_cue, m_score, m_settings, place, time));
}

void SoundPlayer::Stop() {
    for (PlaybackEntry* const entry : All().Of(m_state)) {
        All().Stop(*entry);
    }
}

void SoundPlayer::StopNow() {
    for (PlaybackEntry* const entry : All().Of(m_state)) {
        All().StopNow(*entry);
    }
}

void SoundPlayer::Pause(bool isPaused) {
    m_state->isPaused = isPaused;
    All().Refresh(*m_state);
}

bool SoundPlayer::IsPaused() const {
    return m_state->isPaused;
}

PlayerStatus SoundPlayer::Status() const {
    if (m_hasError) {
        return PlayerStatus::Error;
    }
    const auto playing = All().Of(m_state);
    if (playing.empty()) {
        // PlayEnd means that the sound ran out by itself. A player that never played, or was
        // stopped, reports Stop.
        return m_state->hasPlayed && !m_state->wasStopped ? PlayerStatus::PlayEnd : PlayerStatus::Stop;
    }
    // Several playbacks can run at once; the last in the list stands for the player.
    const MixerVoice& newest = *playing.back()->voice;
    // Preparing ends as soon as the voice is ready, even if the mixer has not begun it.
    return newest.Progress() == MixerVoice::State::New && !newest.IsReady() ? PlayerStatus::Prep
                                                                            : PlayerStatus::Playing;
}

ScratchList<std::string_view> SoundPlayer::PlayingCues() const {
    ScratchList<std::string_view> cues;
    for (const PlaybackEntry* const entry : All().Of(m_state)) {
        cues.push_back(entry->cue->name);
    }
    return cues;
}

Playback SoundPlayer::FindPlayback(std::string_view cue) const {
    Playback newest;
    for (const PlaybackEntry* const entry : All().Of(m_state)) {
        // Later matches replace earlier ones, so the last entry with this name wins.
        newest = entry->cue->name == cue ? Playback(entry->id) : newest;
    }
    return newest;
}

double SoundPlayer::TimeMs() const {
    const auto playing = All().Of(m_state);
    return playing.empty() ? 0 : MsOfFrames(playing.back()->voice->Played());
}

void SoundPlayer::SetStartTime(std::int64_t ms) {
    m_startMs = std::max<std::int64_t>(0, ms);
}

void SoundPlayer::SetFirstBlock(int index) {
    m_firstBlock = index;
}

/// Playbacks keep the settings that they took, so these are copied when somebody else still holds them. The copy takes
/// the place of the settings before them, once no playback has those any more.
PlayerSettings& SoundPlayer::Edit() {
    if (m_settings.use_count() > 1) {
        // After the swap, m_settings is the set before the current one. If nobody else holds that,
        // it is overwritten without an allocation. At the first copy it is still null, with a use
        // count of 0, so a new set is made.
        m_settings.swap(m_earlierSettings);
        if (m_settings.use_count() == 1) {
            *m_settings = *m_earlierSettings;
        } else {
            m_settings = std::make_shared<PlayerSettings>(*m_earlierSettings);
        }
    }
    return *m_settings;
}

void SoundPlayer::SetVolume(float factor) {
    Edit().volume = factor;
}

void SoundPlayer::SetPitch(float cents) {
    // 1200 cents are an octave and double the speed; -1200 halve it.
    Edit().speed = std::exp2(cents / 1200.0);
}

// Writes the same field as SetPitch, so the later call of the two wins.
void SoundPlayer::SetRatio(float factor) {
    Edit().speed = factor;
}

void SoundPlayer::SetBandPass(float low, float high) {
    Edit().band = {low, high};
}

void SoundPlayer::AttachControl(std::string_view control) {
    if (auto& attached = Edit().attached; std::ranges::find(attached, control) == attached.end()) {
        attached.emplace_back(control);
    }
}

void SoundPlayer::SetControl(std::string_view control, float value) {
    Edit().controls.insert_or_assign(std::string(control), ControlValue(value));
}

void SoundPlayer::SetLabel(std::string_view selector, std::string_view label) {
    // A label that the system does not know leaves the settings as they were.
    if (SoundSystem::Running().KnowsLabel(selector, label)) {
        Edit().labels.insert_or_assign(std::string(selector), label);
    }
}

void SoundPlayer::Update(Playback playback) {
    PlaybackEntry* const entry = All().Find(playback.Id());
    // Playbacks of other players are left alone, even if their id is valid.
    if (entry && entry->player == m_state) {
        // Comparing pointers is enough, because Edit never changes a set that a playback holds.
        // The mark is or-ed in, so that a second update without changes does not erase one that is
        // still waiting.
        entry->isStale |= entry->settings != m_settings;
        entry->settings = m_settings;
    }
}

void SoundPlayer::UpdateAll() {
    for (PlaybackEntry* const entry : All().Of(m_state)) {
        Update(Playback(entry->id));
    }
}

// isPlaced stays set when StopForGood removes the function, so a null place can occur on a placed
// player.
void SoundPlayer::SetPlace(std::function<std::array<float, 2>()> place) {
    m_state->place = std::move(place);
    m_state->isPlaced = true;
}

void SoundPlayer::Place() {
    All().Place(*m_state);
}

void SoundPlayer::AttachMeter(const LevelMeter& meter) {
    m_state->tap = meter.Tap();
}

}  // namespace Host
