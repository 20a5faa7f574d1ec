// Animals that are ordinary scene objects with their own animator, unlike the members of flocks. Animals that can be
// picked up need the events of their interactable:
//
//     { "$type": "CarryInteractable", "m_selectEntered": [ { "to": "#crab", "call": "OnSelectEnter" } ],
//                                     "m_selectExited": [ { "to": "#crab", "call": "OnSelectExit" } ] }
#pragma once

#include "host/animation/clips/Curve.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <cstdint>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Boids {

/// Swims in pulses along its own up axis, and steers clear of walls and the ground. Its chart needs the state
/// "Take 001" and the float "Speed".
class JellyFish final : public Host::Component {
    HOST_TYPE(JellyFish, Host::Component, HOST_FIELD(Speed), HOST_FIELD(SpeedCurve), HOST_FIELD(TargetLayer),
              HOST_FIELD(Animator), HOST_FIELD(MaxHeight), HOST_FIELD(RayLength), HOST_FIELD(SteeringPower),
              HOST_FIELD(RaycastInterval), HOST_FIELD(FleezeSelect), HOST_OPERATION(OnSelectEnter),
              HOST_OPERATION(OnSelectExit))

public:
    /// Called when the player picks it up and lets it go. While it is held it neither swims nor turns; afterwards it
    /// swims on from where it was put.
    void OnSelectEnter();
    void OnSelectExit();

    float Speed = 0;              // in metres per second
    Host::Curve SpeedCurve;       // a factor on the speed over one pulse, from time 0 to 1
    Host::LayerMask TargetLayer;  // what counts as ground and walls
    Host::Ref<Host::StateAnimator> Animator;
    float MaxHeight = 2.5f;     // with no ground within this many metres below, it heads down
    float RayLength = 1;        // how many metres it looks ahead
    float SteeringPower = 60;   // its fastest turn, in degrees per second
    int RaycastInterval = 30;   // the frames between two looks around; at 0 it keeps its last direction
    bool FleezeSelect = false;  // when held it almost freezes, instead of struggling

private:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

    void TurnToTarget();
    void LookAround();
    glm::vec3 WayPastObstacles() const;

    std::int64_t m_frameCount = 0;
    glm::vec3 m_targetForward{0, 1, 0};  // the direction in which it wants to swim
    glm::vec3 m_defaultPosition{0};      // its home, for which it heads now and then
    Host::PlayTime m_playTime;
    float m_randomTime = 0;  // counts down to a random direction, but only in frames with a look around
};

/// A gull whose wingbeat slowly quickens and slackens. Its chart needs the state "idle" and the float "MotionSpeed".
class Kamome final : public Host::Component {
    HOST_TYPE(Kamome, Host::Component, HOST_FIELD(Animator), HOST_FIELD(MotionSpeed), HOST_FIELD(Amplitude),
              HOST_FIELD(Period), HOST_FIELD(BaseOffset))

public:
    /// The speed of its animation at this moment.
    float CalcMotionSpeed() const;

    Host::Ref<Host::StateAnimator> Animator;
    float MotionSpeed = 1;   // the mean speed
    float Amplitude = 0.2f;  // how far the speed swings to either side
    float Period = 10;       // the seconds in which the swing advances by one radian; at 0 it stands still
    float BaseOffset = 0;    // the swing's phase in radians, drawn at random when it starts

private:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
};

/// A crab that struggles while it is held. Its chart needs the bool "Grab".
class Kani final : public Host::Component {
    HOST_TYPE(Kani, Host::Component, HOST_FIELD(Animator), HOST_OPERATION(OnSelectEnter), HOST_OPERATION(OnSelectExit))

public:
    void OnSelectEnter();
    void OnSelectExit();

    Host::Ref<Host::StateAnimator> Animator;

private:
    void OnStarted() override;
};

}  // namespace Fennic::Solvane::Boids
