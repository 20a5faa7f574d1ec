// The player's headset and its two controllers. Begin here for everything in this folder:
//
//     if (Host::Headset::WentDown(Host::Hand::Left, Host::HandControl::Trigger)) { ... }
//     Host::Headset::SendImpulse(Host::Hand::Left, 0.5f, 0.1f);
//
// All values are read at the beginning of each frame and do not change during it. Without a headset, nothing is held or
// tracked, and commands have no effect.
#pragma once

#include "host/base/Pose.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <cstdint>
#include <limits>
#include <optional>
#include <string>

namespace Host {

/// One or both hands. For `Both`, a question is true if it is true for either hand, and a command affects the two.
HOST_ENUM(Hand, Left, Right, Both)

/// The controls of a controller. Trigger, grip and stick directions count as held from a value of 0.5 on.
enum class HandControl : std::uint8_t {
    Trigger,
    Grip,
    PrimaryButton,    // X on the left, A on the right
    SecondaryButton,  // Y on the left, B on the right
    Menu,
    Stick,
    StickUp,
    StickDown,
    StickLeft,
    StickRight,
};

/// The kinds of controllers that the game knows. Their buttons have different names, and the simple one has no stick.
enum class ControllerKind { Touch, Index, Simple };

/// The height 0 of tracking space: the player's eyes or the floor.
enum class TrackingOrigin { Eye, Floor };

/// The settings for the headset's picture. They are kept even without a headset.
struct HeadsetPicture {
    bool isFoveationDynamic = false;
    int foveationLevel = 0;  // 0 to 4: how much the resolution is reduced at the edges of the view
    int cpuLevel = 2;        // 0 to 4: from power saving to full speed
    int gpuLevel = 2;
    float eyeTextureScale = 1.0f;
};

class Headset {
public:
    /// Whether a headset is connected.
    static bool IsPresent();

    /// Whether the player sees the game in the headset.
    static bool IsRunning();

    /// Whether the headset has finished starting and can be recentred.
    static bool IsReady();

    static std::string DeviceName();

    /// Returns the manufacturer's number for the model; 0 if there is none.
    static int ModelCode();

    /// Returns the kind of the controllers that the player used last; `Touch` until he has switched one on.
    static ControllerKind Controllers();

    /// Asks the player in the headset's own dialog whether to quit.
    static void ShowQuitDialog();

    /// Waits until it is time for the next frame, and returns how many seconds after the last one the player will see
    /// it. The game has to go on by just as much, or walking and turning judder. Returns nothing, and does not wait,
    /// while no headset shows the game.
    static std::optional<double> WaitForFrame();

    // ---- Poses in tracking space ----

    static const Pose& Head();
    static const Pose& Grip(Hand hand);
    static bool IsTracked(Hand hand);

    /// Switch the tracking of the head. While it is off, the head keeps its last position or rotation.
    static void SetPositionTracking(bool isOn);
    static void SetRotationTracking(bool isOn);

    static TrackingOrigin Origin();
    static void SetOrigin(TrackingOrigin origin);

    /// Makes the head's present position and direction the origin of tracking space, from the next frame on. With
    /// `TrackingOrigin::Floor`, heights do not change.
    static void Recentre();

    /// Returns how often the player has recentred by the headset's own means.
    static int RecentreCount();

    // ---- Controls ----

    static bool IsHeld(Hand hand, HandControl control);
    static bool WentDown(Hand hand, HandControl control);
    static bool WentUp(Hand hand, HandControl control);
    static bool IsTouched(Hand hand, HandControl control);

    /// Return how far the control is pressed, from 0 to 1. For `Both`, the larger value of the two hands.
    static float TriggerValue(Hand hand);
    static float GripValue(Hand hand);

    /// Returns the position of the stick, each axis from -1 to 1, with right and up positive. For `Both`, the left
    /// stick.
    static glm::vec2 Stick(Hand hand);

    // ---- Vibration: the last command to a hand wins. Some devices stop by themselves after three seconds ----

    /// Vibrates for `seconds` of real time, or until the next command. Frequency and amplitude range from 0 to 1.
    static void SetVibration(Hand hand, float frequency, float amplitude,
                             double seconds = std::numeric_limits<double>::infinity());

    /// Vibrates for `seconds` of real time, with an amplitude from 0 to 1.
    static void SendImpulse(Hand hand, float amplitude, float seconds);

    // ---- Picture and sound ----

    static HeadsetPicture& Picture();

    /// Returns the id of the headset's sound output; empty if there is none.
    static const std::string& SoundOutput();
    static Observable<std::string> SoundOutputChangedAsObservable();
};

}  // namespace Host
