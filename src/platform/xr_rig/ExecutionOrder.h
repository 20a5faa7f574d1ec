// The order in which the parts of the player's rig are updated in each frame, all before ordinary components: first the
// headset moves the rig, then the rig's poses are read, then the objects that follow them are moved.
#pragma once

namespace Fennic::Platform::ExecutionOrder {

inline constexpr int CustomRigUpdate = -80;
inline constexpr int PoseCache = -50;
inline constexpr int PoseSync = -40;
inline constexpr int LocomotionUpdate = -35;
inline constexpr int LocomotionCache = -30;
inline constexpr int WorldSpacePoseCache = -30;
inline constexpr int LocomotionSync = -25;
inline constexpr int WorldSpacePoseSync = -21;

/// Lasers are updated at this point, and ordinary components after it.
inline constexpr int ExecutionOrderBorder = -20;

}  // namespace Fennic::Platform::ExecutionOrder
