// The interface of what can replace the state chart of a `StateAnimator` as the source of its pose.
#pragma once

#include "host/animation/Puppet.h"
#include "host/animation/clips/MotionClip.h"

#include <vector>

namespace Host {

class PoseDriver {
public:
    virtual ~PoseDriver() = default;

    /// Whether the driver supplies the pose. While false, the state chart does.
    virtual bool IsDriving() const = 0;

    /// Like those of `PoseAnimator`: `Advance` runs on the main thread, `Show` on a worker.
    virtual void Advance(double seconds, Puppet& puppet, std::vector<ClipEvent>& events) = 0;
    virtual void Show(PuppetPose& pose) = 0;
};

}  // namespace Host
