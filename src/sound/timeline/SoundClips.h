// What clips of the sound tracks do. Each kind has a behaviour, and an asset that holds it in a clip:
//
//     { "start": 2, "content": { "$type": "FNSSePlayableAsset", "Behaviour": { "CueName": "SE_cmn_sinmon_adapt" } } }
//
// Those that play a cue can also be played by themselves.
#pragma once

#include "host/animation/timelines/Timeline.h"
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

    /// The timeline has come to the clip, so many seconds after its beginning.
    virtual void PlayClip(double clipTime) = 0;

    /// The timeline pauses or ends.
    virtual void StopClip() {}

    /// Where the track's sounds shall be heard.
    virtual void SetTarget(const Host::Ref<Host::Transform>& /*target*/) {}

    /// In seconds.
    virtual double Length() const { return 0; }
};

/// Plays a cue on an object, else at a place, else on the player's head.
class BaseCueBehaviour : public BaseClipBehaviour, public IFnsPlayable {
    HOST_TYPE(BaseCueBehaviour, BaseClipBehaviour, HOST_FIELD(CueName), HOST_FIELD(Pos), HOST_FIELD(TargetTransform))

public:
    void PlaySound() override { PlayClip(0); }
    void SetTarget(const Host::Ref<Host::Transform>& target) override { TargetTransform = target; }

    std::string CueName;

protected:
    /// None when the sound belongs to an object, or to no place.
    std::optional<glm::vec3> Place() const;

    glm::vec3 Pos{0};
    Host::Ref<Host::Transform> TargetTransform;
};

// ---- Music: it plays on when the timeline ends ----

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

/// Moves the stems of the current piece.
class FNSMusicAisacPlayableBehaviour final : public BaseClipBehaviour, public StemVolumes {
    HOST_TYPE(FNSMusicAisacPlayableBehaviour, BaseClipBehaviour, FNS_STEM_FIELDS)

public:
    void PlayClip(double clipTime) override;
};

/// Names the next block of whatever plays.
class FNSMusicBlockPlayableBehaviour final : public BaseClipBehaviour {
    HOST_TYPE(FNSMusicBlockPlayableBehaviour, BaseClipBehaviour, HOST_FIELD(BlockIndex))

public:
    void PlayClip(double clipTime) override;

private:
    int BlockIndex = 0;
};

/// Fades a piece that plays; without a name whichever it is.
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

// ---- Effects and voices: once in each run of the timeline, and over with it ----

class BaseOnceBehaviour : public BaseCueBehaviour {
    HOST_TYPE(BaseOnceBehaviour, BaseCueBehaviour)

public:
    void PlayClip(double clipTime) final;
    void StopClip() final;
    void StopSound() override { StopClip(); }

private:
    /// From so many milliseconds on.
    virtual void Begin(float startTimeMs) = 0;
    virtual void End() = 0;

    bool m_isTimelinePlaying = false;
};

class FNSSePlayableBehaviour final : public BaseOnceBehaviour {
    HOST_TYPE(FNSSePlayableBehaviour, BaseOnceBehaviour, HOST_FIELD(PlayerId))

public:
    double Length() const override;

private:
    void Begin(float startTimeMs) override;
    void End() override;

    int PlayerId = 5;  // a fixed one, see `SEManager`
};

class FNSVoicePlayableBehaviour final : public BaseOnceBehaviour {
    HOST_TYPE(FNSVoicePlayableBehaviour, BaseOnceBehaviour, HOST_FIELD(CharacterId), HOST_FIELD(Occlusion))

public:
    double Length() const override;

private:
    void Begin(float startTimeMs) override;
    void End() override;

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
