// The messages of the pause system: each says that one part of the game has been paused or resumed. To receive them,
// get a `Host::MessageSubscriber<PauseData>` from the container.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::Pause {

/// The parts of the game that can be paused, one bit for each.
HOST_ENUM(PauseCategory, None = 0, Interaction = 1, TimeScale = 2, Avatar = 4, Video = 8, Sound = 16,
          SoundExceptSystemSE = 32, Animator = 64, Rigidbody = 128, NavMesh = 256, Tween = 512, Stealth = 1024,
          XRTKInteraction = 2048, VelinGrabInteraction = 4096, Locomotion = 8192, SystemMenu = 16384,
          CharaTimerSequence = 32768)

struct PauseData {
    PauseCategory category = PauseCategory::None;  // a single category
    bool isPaused = false;
};

}  // namespace Fennic::Solvane::Pause
