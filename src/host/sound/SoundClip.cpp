/*
 * Wraps plain samples as a score with one track and a bare cue, so that clips run through the same
 * player as cues from a sheet. A source has two players: one for its own clip, which Play
 * restarts, and one for extra clips, which may overlap. Both ask for the position of the source's
 * object.
 */
#include "host/sound/SoundClip.h"

#include "host/objects/Transform.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/banks/SoundCue.h"
#include "host/sound/mixer/SoundHearing.h"
#include "host/sound/mixer/SoundScore.h"

#include <cstdint>
#include <vector>

namespace Host {
namespace {

/// A cue that is nothing but one recording.
std::shared_ptr<const SoundCue> PlainCue() {
    // One track with default values, to match the single wave that the clip puts into its score.
    auto cue = std::make_shared<SoundCue>();
    cue->tracks.emplace_back();
    return cue;
}

}  // namespace

// Even a clip without samples gets a score with one track, so the getters below can read tracks[0]
// unchecked.
SoundClip::SoundClip() : SoundClip(SoundSamples()) {}

SoundClip::SoundClip(const SoundSamples& samples)
    : m_cue(PlainCue()),
      m_score(std::make_shared<const SoundScore>(*m_cue, std::vector{std::make_shared<SoundWave>("clip", samples)})) {}

std::int64_t SoundClip::Frames() const {
    return m_score->tracks[0].wave->Frames();
}

int SoundClip::Channels() const {
    return m_score->tracks[0].wave->Channels();
}

int SoundClip::Rate() const {
    return m_score->tracks[0].wave->Rate();
}

void SoundClip::ReadSamples(std::int64_t first, std::span<float> interleaved) const {
    const SoundWave& wave = *m_score->tracks[0].wave;
    const std::size_t channels = static_cast<std::size_t>(wave.Channels());
    // Counts whole frames: 7 floats for 2 channels make 3 frames, and the last float is not
    // written.
    std::vector<float> row(interleaved.size() / channels);
    for (std::size_t channel = 0; channel < channels; ++channel) {
        // The result must be read through the returned pointer; `row` is just the room offered for
        // it.
        const float* const samples = wave.Samples(static_cast<int>(channel), first, std::ssize(row), row.data());
        for (std::size_t i = 0; i < row.size(); ++i) {
            interleaved[i * channels + channel] = samples[i];
        }
    }
}

ClipSource::ClipSource() {
    for (SoundPlayer* const player : {&m_player, &m_extras}) {
        player->SetPlace([this] { return SoundSystem::Running().Hearing().EarsAt(Place()->Position(), {}); });
    }
    // StopForGood also drops the place functions, which hold `this` and must not be called once
    // the source is gone.
    WhenDestroyed([this] {
        m_player.StopForGood();
        m_extras.StopForGood();
    });
}

// UpdateAll hands the new volume to the clip that is already playing. Running extras keep theirs;
// the next PlayOnce uses the new one.
void ClipSource::SetVolume(float volume) {
    m_volume = volume;
    m_player.SetVolume(volume);
    m_player.UpdateAll();
}

void ClipSource::Play() {
    // Without this, the old playback would go on beneath the new one. It also ends when no clip is
    // set and nothing new starts.
    m_player.StopNow();
    Start(m_player, m_clip, m_volume);
}

void ClipSource::PlayOnce(const Ref<SoundClip>& clip, float volume) {
    // A source at 0.5 and a clip at 0.8 give 0.4. Extras that already run keep the settings they
    // started with.
    Start(m_extras, clip, m_volume * volume);
}

void ClipSource::Start(SoundPlayer& player, const Ref<SoundClip>& clip, float volume) {
    if (clip) {
        player.SetRecording(clip->m_cue, clip->m_score);
        player.SetVolume(volume);
        player.Start();
    }
}

void ClipSource::Stop() {
    m_player.Stop();
    m_extras.Stop();
}

bool ClipSource::IsPlaying() const {
    // A player that is still preparing has another status and does not count as playing.
    return m_player.Status() == PlayerStatus::Playing || m_extras.Status() == PlayerStatus::Playing;
}

}  // namespace Host
