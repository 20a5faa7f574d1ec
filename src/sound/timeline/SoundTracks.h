// Timeline tracks for sound: one for music, one for effects and one for voices. Where clips of a track overlap, only
// the first one in its list plays. The sounds are heard at the object to which the track is bound.
#pragma once

#include "host/animation/timelines/Timeline.h"

namespace FNSound {

class BaseSoundTrack : public Host::TimelineTrack {
    HOST_TYPE(BaseSoundTrack, Host::TimelineTrack)

public:
    std::shared_ptr<Host::TimelineBehaviour> CreateTrackMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) override;
};

class FNSMusicTrack final : public BaseSoundTrack {
    HOST_TYPE(FNSMusicTrack, BaseSoundTrack)

public:
    std::string_view ContentType() const override { return "FNSMusicPlayableAsset"; }
};

class FNSSeTrack final : public BaseSoundTrack {
    HOST_TYPE(FNSSeTrack, BaseSoundTrack)

public:
    std::string_view ContentType() const override { return "FNSSePlayableAsset"; }
};

class FNSVoiceTrack final : public BaseSoundTrack {
    HOST_TYPE(FNSVoiceTrack, BaseSoundTrack)

public:
    std::string_view ContentType() const override { return "FNSVoicePlayableAsset"; }
};

}  // namespace FNSound
