// Shows an object somewhere else in the picture, for as long as this exists:
//
//     const Host::ShownPose shown(*ball->Place(), between);
//
// Whatever lies below the object goes along. Nobody is told of it: `Transform::PoseVersion` and all watches take it for
// unmoved, and afterwards it is exactly where it was. If somebody moves it meanwhile, it stays there.
#pragma once

#include "host/base/Pose.h"

namespace Host {

class Transform;

class ShownPose {
public:
    /// `pose` is in the world. The transform must outlive this.
    ShownPose(Transform& place, const Pose& pose);
    ShownPose(const ShownPose&) = delete;
    ShownPose& operator=(const ShownPose&) = delete;
    ~ShownPose();

private:
    Transform& m_place;
    Pose m_own;  // both in the parent's space
    Pose m_shown;
};

}  // namespace Host
