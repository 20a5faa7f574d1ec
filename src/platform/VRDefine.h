// The enumerations of the platform: devices, hands, buttons, and the modes that owners can reserve. Buttons are
// abstract: each device maps them to its own keys or controls; see `BaseVRPlatform`.
#pragma once

#include "host/base/Errors.h"
#include "host/objects/types/Enum.h"

#include <functional>

namespace Fennic::Platform::VRDefine {

HOST_ENUM(PlatformType, Disabled, Unsupported, OpenVR, Oculus, Playstation, Focus)

HOST_ENUM(ControllerType, Disabled, Unsupported, ViveController, ViveCosmos, IndexController, WindowsMR, OculusGo,
          OculusTouch, PSDualshock, PSMove)

/// Content stores the numbers of these values. `MAX` is the number of values before it, and so the number of priorities
/// for reservations.
HOST_ENUM(HandDeviceTrackingPermission, Default, Any, MAX)

HOST_ENUM(HandType, Left, Right, Both, None)
HOST_ENUM(FingerType, Thumb, Index, Middle, Ring, Pinky)

HOST_ENUM(Buttons, DebugScreen, DebugReserved, PositionReset, TriggerOnly, TriggerAction, GripAction, Cancel,
          InGameMenu, OutGameMenu, Teleport, Skip, MoveUp, MoveDown, MoveLeft, MoveRight, ThumbGesture, IndexGesture,
          MiddleGesture, Decide)

HOST_ENUM(TrackerState, Tracking, NotTracked, NotAvailable)

/// In these three, `Default` means that nothing is reserved.
HOST_ENUM(LaserVisibleState, Default = -1, AutoShow, AlwaysShow, ForceDisabled, MAX)
HOST_ENUM(LaserLayerMode, Default = -1, Normal, IgnoreObject, OnlyDebug, Nothing, MAX)
HOST_ENUM(LayerMode, Default = -1, Normal, BlindSphere, ScreenOverlay, InFade, InGameMenu, Minimum, Nothing, MAX)

HOST_ENUM(TrackingOriginMode, Standing, Seated, MAX)

/// Vibrates a controller for `duration` seconds, with a `power` from 0 to 1.
using DelegateVibrate = std::function<void(float duration, float power)>;

/// Thrown by a platform that needs no initialisation.
class NotImplementedVRPlatformException : public Host::Exception {
public:
    explicit NotImplementedVRPlatformException(std::string message = {}) : Exception(std::move(message)) {}
};

/// Thrown if content has no platform for the device.
class MissingVRPlatformPrefabException : public Host::Exception {
public:
    explicit MissingVRPlatformPrefabException(std::string message = {}) : Exception(std::move(message)) {}
};

class FailedVRPlatformInitializationException : public Host::Exception {
public:
    explicit FailedVRPlatformInitializationException(std::string message = {}) : Exception(std::move(message)) {}
};

class NotSupportedDeviceException : public Host::Exception {
public:
    NotSupportedDeviceException() : Exception("Detected VR device that is not implemented.") {}
    explicit NotSupportedDeviceException(const std::string& device)
        : Exception("Detected VR device '" + device + "' that is not implemented.") {}
};

}  // namespace Fennic::Platform::VRDefine
