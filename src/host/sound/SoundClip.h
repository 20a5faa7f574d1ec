// Sound files that are played directly, without cue sheets and categories: the asset, and the component that plays it
// at its object's position.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/sound/SoundPlayer.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace Host {

struct SoundCue;
struct SoundSamples;
struct SoundScore;

/// A recording as an asset, loaded from a sound file of any common format.
class SoundClip : public Object {
    HOST_TYPE(SoundClip, Object)

public:
    /// Creates a clip without samples.
    SoundClip();
    explicit SoundClip(const SoundSamples& samples);

    const std::string& Name() const { return ObjectName(); }
    std::int64_t Frames() const;
    int Channels() const;
    int Rate() const;

    /// Fills `interleaved` with samples from frame `first` on. Frames beyond the clip's end are silent.
    void ReadSamples(std::int64_t first, std::span<float> interleaved) const;

private:
    friend class ClipSource;

    std::shared_ptr<const SoundCue> m_cue;
    std::shared_ptr<const SoundScore> m_score;
};

/// Plays clips at its object's position.
class ClipSource : public Component {
    HOST_TYPE(ClipSource, Component, HOST_FIELD(m_clip), HOST_FIELD(m_volume), HOST_OPERATION(Play),
              HOST_OPERATION(Stop))

public:
    ClipSource();

    const Ref<SoundClip>& Clip() const { return m_clip; }
    void SetClip(Ref<SoundClip> clip) { m_clip = std::move(clip); }
    float Volume() const { return m_volume; }
    void SetVolume(float volume);

    /// Plays the clip from its beginning, also when it is already playing.
    void Play();

    /// Plays another clip on top of what is playing. `volume` is multiplied with the source's own volume.
    void PlayOnce(const Ref<SoundClip>& clip, float volume = 1);

    /// Stops the clip and everything started by `PlayOnce`.
    void Stop();
    bool IsPlaying() const;

private:
    static void Start(SoundPlayer& player, const Ref<SoundClip>& clip, float volume);

    Ref<SoundClip> m_clip;
    float m_volume = 1;
    SoundPlayer m_player;
    SoundPlayer m_extras;
};

}  // namespace Host
