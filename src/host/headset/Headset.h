// The headset on the player's head and the two controllers in his hands:
//
//     if (Host::Headset::WentDown(Host::Hand::Left, Host::HandControl::Trigger)) { ... }
//     Host::Headset::SendImpulse(Host::Hand::Left, 0.5f, 0.1f);
//
// It is read in the early step and then stands still until the next frame. The program starts without one: nothing is
// held or tracked then, and commands do nothing.
#pragma once

#include "host/base/Pose.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <cstdint>
#include <string>

namespace Host {

/// `Both` asks for either hand, and commands the two.
HOST_ENUM(Hand, Left, Right, Both)

/// Trigger, grip and stick directions count as held from halfway on.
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

/// Heights count from the floor, or from the player's eyes.
enum class TrackingOrigin { Eye, Floor };

/// How the headset shall draw. Kept for whoever looks, also without a headset.
struct HeadsetPicture {
    bool isFoveationDynamic = false;
    int foveationLevel = 0;  // 0 to 4: how much coarser the edges of the view may be
    int cpuLevel = 2;        // 0 to 4: from saving power to full speed
    int gpuLevel = 2;
    float eyeTextureScale = 1.0f;
};

class Headset {
public:
    /// A headset is connected.
    static bool IsPresent();

    /// The player sees the game in it.
    static bool IsRunning();

    /// It has finished its own start and can be recentred.
    static bool IsReady();

    static std::string DeviceName();

    /// The maker's number for the model, 0 without one.
    static int ModelCode();

    /// Asks the player whether to leave, in the headset's own dialog.
    static void ShowQuitDialog();

    /// Each frame waits for the headset's display, so no other limit of the frame rate is needed.
    static bool IsPacingFrames();

    // ---- Poses in tracking space ----

    static const Pose& Head();
    static const Pose& Grip(Hand hand);
    static bool IsTracked(Hand hand);

    /// Off, the head stays where it is, or keeps looking where it looks.
    static void SetPositionTracking(bool isOn);
    static void SetRotationTracking(bool isOn);

    static TrackingOrigin Origin();
    static void SetOrigin(TrackingOrigin origin);

    /// Makes the place and direction of the head the new origin, from the next frame on. Its height stays.
    static void Recentre();

    /// How often the player did the same by the headset's own means.
    static int RecentreCount();

    // ---- Controls ----

    static bool IsHeld(Hand hand, HandControl control);
    static bool WentDown(Hand hand, HandControl control);
    static bool WentUp(Hand hand, HandControl control);
    static bool IsTouched(Hand hand, HandControl control);

    /// From 0 to 1; of both hands the further one.
    static float TriggerValue(Hand hand);
    static float GripValue(Hand hand);

    /// Each from -1 to 1, right and up positive. The stick of both hands is the left one.
    static glm::vec2 Stick(Hand hand);

    // ---- Vibration: the last command to a hand wins ----

    /// Each from 0 to 1. Lasts until changed.
    static void SetVibration(Hand hand, float frequency, float amplitude);

    /// Ends by itself after so much real time.
    static void SendImpulse(Hand hand, float amplitude, float seconds);

    // ---- Picture and sound ----

    static HeadsetPicture& Picture();

    /// Names the device on which the player hears the headset's sound; empty without one.
    static const std::string& SoundOutput();
    static Observable<std::string> SoundOutputChangedAsObservable();
};

}  // namespace Host
