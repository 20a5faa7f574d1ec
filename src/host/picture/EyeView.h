// The position and field of view of one eye of a headset. While the picture for an eye is drawn, every camera uses them
// instead of its own.
#pragma once

#include "host/base/Pose.h"

#include <glm/vec2.hpp>

namespace Host {

struct EyeView {
    /// The eye's pose relative to the camera's object, in metres. The scale of that object applies.
    Pose pose;

    /// The lower left and upper right corner of the eye's view at a depth of 1. Usually not symmetric.
    glm::vec2 low{-1, -1};
    glm::vec2 high{1, 1};

    /// Where the picture shows what is straight ahead, from (0, 0) to (1, 1).
    glm::vec2 Centre() const { return low / (low - high); }

    /// The width of the picture divided by its height, as the player sees it. Its pixels need not be square.
    float Aspect() const { return (high.x - low.x) / (high.y - low.y); }
};

}  // namespace Host
