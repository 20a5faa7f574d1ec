#pragma once

#include "host/headset/HeadsetRig.h"
#include "platform/xr_rig/ExecutionOrder.h"

namespace Fennic::Platform {

/// The headset's rig as the game's templates know it: it moves its anchors before anybody reads them.
class CustomOVRCameraRig final : public Host::HeadsetRig {
    HOST_TYPE(CustomOVRCameraRig, Host::HeadsetRig, HOST_ORDER(ExecutionOrder::CustomRigUpdate))
};

}  // namespace Fennic::Platform
