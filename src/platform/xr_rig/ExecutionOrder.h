// The order in which the parts of the player's rig work in each frame, all of them before ordinary components: the
// headset moves the rig, the rig's poses are read, and whatever follows them is moved.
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

/// The lasers come here, then everybody else.
inline constexpr int ExecutionOrderBorder = -20;

}  // namespace Fennic::Platform::ExecutionOrder
