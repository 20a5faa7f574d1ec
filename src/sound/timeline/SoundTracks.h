// Tracks that let a timeline be heard: one for music, one for effects and one for voices. Where clips of a track
// overlap, the first one in the list counts. What a track is bound to says where its sounds are heard.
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
