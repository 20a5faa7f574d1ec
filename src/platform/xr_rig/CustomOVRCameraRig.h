#pragma once

#include "host/headset/HeadsetRig.h"
#include "platform/xr_rig/ExecutionOrder.h"

namespace Fennic::Platform {

/// The headset's rig for the game's templates. Moves its anchors early in the frame, before other components read them.
class CustomOVRCameraRig final : public Host::HeadsetRig {
    HOST_TYPE(CustomOVRCameraRig, Host::HeadsetRig, HOST_ORDER(ExecutionOrder::CustomRigUpdate))
};

}  // namespace Fennic::Platform
