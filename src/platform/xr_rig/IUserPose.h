// The poses of the player's head and hands: `IUserPose` in the space that the headset tracks, `IWorldSpaceUserPose` in
// the world.
#pragma once

#include "host/objects/types/Enum.h"
#include "platform/xr_rig/PosRot.h"

namespace Fennic::Platform {

HOST_ENUM(PoseType, Head, LeftHandGrip, RightHandGrip)

class IUserPose {
public:
    virtual ~IUserPose() = default;
    virtual PosRot Head() const = 0;
    virtual PosRot LeftHandGrip() const = 0;
    virtual PosRot RightHandGrip() const = 0;
};

class IWorldSpaceUserPose {
public:
    virtual ~IWorldSpaceUserPose() = default;
    virtual PosRot WorldHead() const = 0;
    virtual PosRot WorldLeftHandGrip() const = 0;
    virtual PosRot WorldRightHandGrip() const = 0;
};

}  // namespace Fennic::Platform
