// The contents of clips on sound tracks. Each kind has a behaviour, and an asset that holds it in a clip:
//
//     { "start": 2, "content": { "$type": "FNSSePlayableAsset", "Behaviour": { "CueName": "SE_cmn_sinmon_adapt" } } }
//
// Behaviours that play a cue can also be played without a timeline, by `PlaySound`.
#pragma once

#include "host/animation/timelines/Timeline.h"
#include "host/sound/SoundPlayer.h"
#include "sound/placed/IFnsPlayable.h"
#include "sound/placed/StemVolumes.h"

#include <glm/vec3.hpp>

#include <optional>
#include <string>

namespace FNSound {

class BaseClipBehaviour {
    HOST_TYPE(BaseClipBehaviour, void)

public:
    virtual ~BaseClipBehaviour() = default;

    /// Called when the timeline enters the clip. `clipTime` is the time since the clip's beginning, in seconds.
    virtual void PlayClip(double clipTime) = 0;

    /// Called when the timeline pauses or ends.
    virtual void StopClip() {}

    /// Sets the object at which the clip's sound is heard.
    virtual void SetTarget(const Host::Ref<Host::Transform>& /*target*/) {}

    /// Returns the length in seconds of clips that give no duration. Where nothing sounds it is 1, so that no frame is
    /// long enough to miss the clip.
    virtual double Length() const { return 1; }
};

/// Plays a cue at an object; without one, at a fixed position; without either, at the player's head.
class BaseCueBehaviour : public BaseClipBehaviour, public IFnsPlayable {
    HOST_TYPE(BaseCueBehaviour, BaseClipBehaviour, HOST_FIELD(CueName), HOST_FIELD(Pos), HOST_FIELD(TargetTransform))

public:
    void PlaySound() override { PlayClip(0); }
    void SetTarget(const Host::Ref<Host::Transform>& target) override { TargetTransform = target; }

    std::string CueName;

protected:
    /// Returns the fixed position. Empty if the sound is at an object, or if the position is zero.
    std::optional<glm::vec3> Place() const;

    glm::vec3 Pos{0};
    Host::Ref<Host::Transform> TargetTransform;
};

// ---- Music: it continues when the timeline ends ----

class FNSMusicPlayableBehaviour final : public BaseCueBehaviour, public StemVolumes {
    HOST_TYPE(FNSMusicPlayableBehaviour, BaseCueBehaviour, FNS_STEM_FIELDS, HOST_FIELD(StartTime),
              HOST_FIELD(StartBlockIndex), HOST_FIELD(Occlusion))

public:
    void PlayClip(double clipTime) override;
    void StopSound() override;
    double Length() const override;

private:
    float StartTime = 0;  // in milliseconds
    int StartBlockIndex = 0;
    float Occlusion = 0;  // content may set it, but a clip's music always plays without occlusion
};

class FNSMusicStopPlayableBehaviour final : public BaseClipBehaviour {
    HOST_TYPE(FNSMusicStopPlayableBehaviour, BaseClipBehaviour, HOST_FIELD(FadeoutTime))

public:
    void PlayClip(double clipTime) override;

private:
    float FadeoutTime = 0;
};

/// Fades the stems of the current piece.
class FNSMusicAisacPlayableBehaviour final : public BaseClipBehaviour, public StemVolumes {
    HOST_TYPE(FNSMusicAisacPlayableBehaviour, BaseClipBehaviour, FNS_STEM_FIELDS)

public:
    void PlayClip(double clipTime) override;
};

/// Requests the next block of the piece that is playing.
class FNSMusicBlockPlayableBehaviour final : public BaseClipBehaviour {
    HOST_TYPE(FNSMusicBlockPlayableBehaviour, BaseClipBehaviour, HOST_FIELD(BlockIndex))

public:
    void PlayClip(double clipTime) override;

private:
    int BlockIndex = 0;
};

/// Fades a piece that is playing. An empty `CueName` means any piece.
class FNSMusicFadePlayableBehaviour final : public BaseClipBehaviour {
    HOST_TYPE(FNSMusicFadePlayableBehaviour, BaseClipBehaviour, HOST_FIELD(FadeTime), HOST_FIELD(EndFadeValue),
              HOST_FIELD(FadeType), HOST_FIELD(CueName))

public:
    void PlayClip(double clipTime) override;

private:
    float FadeTime = 0;
    float EndFadeValue = 1;
    FNSound::FadeType FadeType = FNSound::FadeType::Volume;
    std::string CueName;
};

// ---- Effects and voices: each plays once in a run of the timeline, and stops with it ----

class BaseOnceBehaviour : public BaseCueBehaviour {
    HOST_TYPE(BaseOnceBehaviour, BaseCueBehaviour)

public:
    void PlayClip(double clipTime) final;
    void StopClip() final;
    void StopSound() override { StopClip(); }

private:
    /// Starts the sound at `startTimeMs`, and returns its playback.
    virtual Host::Playback Begin(float startTimeMs) = 0;

    bool m_isTimelinePlaying = false;
    Host::Playback m_playback;
};

class FNSSePlayableBehaviour final : public BaseOnceBehaviour {
    HOST_TYPE(FNSSePlayableBehaviour, BaseOnceBehaviour, HOST_FIELD(PlayerId))

public:
    double Length() const override;

private:
    Host::Playback Begin(float startTimeMs) override;

    int PlayerId = 5;  // a fixed one, see `SEManager`; another one while a loop plays there
};

class FNSVoicePlayableBehaviour final : public BaseOnceBehaviour {
    HOST_TYPE(FNSVoicePlayableBehaviour, BaseOnceBehaviour, HOST_FIELD(CharacterId), HOST_FIELD(Occlusion))

public:
    double Length() const override;

private:
    Host::Playback Begin(float startTimeMs) override;

    int CharacterId = 0;
    float Occlusion = 0;
};

// ---- The contents of clips ----

class BaseSoundAsset : public Host::TimelineContent {
    HOST_TYPE(BaseSoundAsset, Host::TimelineContent)

public:
    virtual BaseClipBehaviour& ClipBehaviour() = 0;
};

template <class T>
class SoundAsset : public BaseSoundAsset {
    HOST_TYPE(SoundAsset, BaseSoundAsset, HOST_FIELD(Behaviour))

public:
    BaseClipBehaviour& ClipBehaviour() override { return Behaviour; }
    double DefaultLength() const override { return Behaviour.Length(); }

    T Behaviour;
};

class FNSMusicPlayableAsset final : public SoundAsset<FNSMusicPlayableBehaviour> {
    HOST_TYPE(FNSMusicPlayableAsset, SoundAsset)
};
class FNSMusicStopPlayableAsset final : public SoundAsset<FNSMusicStopPlayableBehaviour> {
    HOST_TYPE(FNSMusicStopPlayableAsset, SoundAsset)
};
class FNSMusicAisacPlayableAsset final : public SoundAsset<FNSMusicAisacPlayableBehaviour> {
    HOST_TYPE(FNSMusicAisacPlayableAsset, SoundAsset)
};
class FNSMusicBlockPlayableAsset final : public SoundAsset<FNSMusicBlockPlayableBehaviour> {
    HOST_TYPE(FNSMusicBlockPlayableAsset, SoundAsset)
};
class FNSMusicFadePlayableAsset final : public SoundAsset<FNSMusicFadePlayableBehaviour> {
    HOST_TYPE(FNSMusicFadePlayableAsset, SoundAsset)
};
class FNSSePlayableAsset final : public SoundAsset<FNSSePlayableBehaviour> {
    HOST_TYPE(FNSSePlayableAsset, SoundAsset)
};
class FNSVoicePlayableAsset final : public SoundAsset<FNSVoicePlayableBehaviour> {
    HOST_TYPE(FNSVoicePlayableAsset, SoundAsset)
};

}  // namespace FNSound
