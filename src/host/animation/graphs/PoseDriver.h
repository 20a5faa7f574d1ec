// What can take the place of an animator's chart and decide about its pose.
#pragma once

#include "host/animation/Puppet.h"
#include "host/animation/clips/MotionClip.h"

#include <vector>

namespace Host {

class PoseDriver {
public:
    virtual ~PoseDriver() = default;

    /// While false, the chart shows.
    virtual bool IsDriving() const = 0;

    /// As for animators: on the main thread, and on a worker.
    virtual void Advance(double seconds, Puppet& puppet, std::vector<ClipEvent>& events) = 0;
    virtual void Show(PuppetPose& pose) = 0;
};

}  // namespace Host
