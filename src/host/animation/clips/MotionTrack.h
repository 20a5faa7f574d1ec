// The timeline track that plays motion clips on an object. It writes after the animators. Its clips fade in from, and
// out to, the pose that an animator shows, or the values that the track found when it was bound.
#pragma once

#include "host/animation/clips/MotionClip.h"
#include "host/animation/timelines/Timeline.h"
#include "host/objects/Ref.h"

namespace Host {

class MotionContent final : public TimelineContent {
    HOST_TYPE(MotionContent, TimelineContent, HOST_FIELD(clip))

public:
    double DefaultLength() const override { return clip ? clip->Length() : 0; }
    std::shared_ptr<TimelineBehaviour> CreatePlayable(TimelineGraph& graph, SceneObject& owner) override;

    Ref<MotionClip> clip;
};

class MotionTrack final : public TimelineTrack {
    HOST_TYPE(MotionTrack, TimelineTrack)

public:
    std::string_view ContentType() const override { return "MotionContent"; }
    std::shared_ptr<TimelineBehaviour> CreateTrackMixer(TimelineGraph& graph, SceneObject& owner,
                                                        int inputCount) override;
};

}  // namespace Host
