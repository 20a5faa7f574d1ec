// How one eye of a headset sees. While a picture is drawn for an eye, every camera takes its place and its field of
// view.
#pragma once

#include "host/base/Pose.h"

#include <glm/vec2.hpp>

namespace Host {

struct EyeView {
    /// Relative to the head, which is where the camera stands. It grows with the camera's scale.
    Pose pose;

    /// The lower left and the upper right corner of what the eye sees at a depth of 1. They are seldom symmetric.
    glm::vec2 low{-1, -1};
    glm::vec2 high{1, 1};
};

}  // namespace Host
