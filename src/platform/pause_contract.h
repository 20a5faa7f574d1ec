// What the pause system tells everybody: a kind of work has stopped, or goes on. Whoever wants to know gets the stream
// from the container, as a `Host::MessageSubscriber<PauseData>`.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::Pause {

/// One bit for each kind of work.
HOST_ENUM(PauseCategory, None = 0, Interaction = 1, TimeScale = 2, Avatar = 4, Video = 8, Sound = 16,
          SoundExceptSystemSE = 32, Animator = 64, Rigidbody = 128, NavMesh = 256, Tween = 512, Stealth = 1024,
          XRTKInteraction = 2048, VelinGrabInteraction = 4096, Locomotion = 8192, SystemMenu = 16384,
          CharaTimerSequence = 32768)

struct PauseData {
    PauseCategory category = PauseCategory::None;  // of one kind
    bool isPaused = false;
};

}  // namespace Fennic::Solvane::Pause
