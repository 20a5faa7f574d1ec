// How fast the player walks and how he teleports. The locomotion controller has a default asset of this type, and a
// scene can replace it with a `LocomotionParameterSetter`:
//
//     { "MoveSpeedRun": 2, "MoveSpeedWalk": 1.2, "TeleportTimeMax": 0 }
//
// Speeds are in metres per second, times in seconds, and angles in degrees, with negative pitches pointing up.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <glm/vec3.hpp>

namespace Fennic::Velin {

class DataLocomotionParameter final : public Host::Object {
    HOST_TYPE(DataLocomotionParameter, Host::Object, HOST_FIELD(EnableLocomotion), HOST_FIELD(MoveSpeedRun),
              HOST_FIELD(MoveSpeedWalk), HOST_FIELD(MoveSpeedCrouch), HOST_FIELD(MoveSpeedTeleport),
              HOST_FIELD(VignetteDuration), HOST_FIELD(VignetteSmoothness), HOST_FIELD(TurnFadeDuration),
              HOST_FIELD(AllowTeleport), HOST_FIELD(CanCrouchTeleport), HOST_FIELD(FastTeleport),
              HOST_FIELD(LimitTeleportTime), HOST_FIELD(TeleportTimeMax), HOST_FIELD(WarmUpBeforeTeleport),
              HOST_FIELD(FadeDurationInTeleport), HOST_FIELD(TeleportArcVelocity), HOST_FIELD(TeleportArcGravity),
              HOST_FIELD(TeleportArcSourceAngleMin), HOST_FIELD(TeleportArcSourceAngleMax),
              HOST_FIELD(TeleportArcTargetAngleMin), HOST_FIELD(TeleportArcTargetAngleMax),
              HOST_FIELD(AffecSpeedByScale))

public:
    /// If false, the player can move only while a command allows it.
    bool EnableLocomotion = true;

    float MoveSpeedRun = 4;        // with the stick pushed beyond the run threshold
    float MoveSpeedWalk = 2;       // just below the run threshold; slower for a smaller push
    float MoveSpeedCrouch = 1;     // highest speed while crouched
    float MoveSpeedTeleport = 20;  // speed of a glide

    float VignetteDuration = 0.3f;  // of the vignette's fade in and of its fade out
    float VignetteSmoothness = 0.25f;
    float TurnFadeDuration = 0.3f;  // after a snap turn, the view fades in for half of this time

    bool AllowTeleport = true;
    bool CanCrouchTeleport = false;
    bool FastTeleport = true;  // unused

    /// A glide takes at most `TeleportTimeMax`. If that is 0, the player is warped behind a fade instead.
    bool LimitTeleportTime = true;
    float TeleportTimeMax = 0.5f;

    float WarmUpBeforeTeleport = 0.15f;    // releasing the stick sooner does not teleport
    float FadeDurationInTeleport = 0.25f;  // of a warp's fade out and fade in together

    float TeleportArcVelocity = 5;
    glm::vec3 TeleportArcGravity{0, -9.81f, 0};

    // The pitch of the hand in the source range is mapped to the launch pitch of the arc in the target range.
    float TeleportArcSourceAngleMin = -30;
    float TeleportArcSourceAngleMax = 60;
    float TeleportArcTargetAngleMin = -45;
    float TeleportArcTargetAngleMax = 89;

    /// Whether a player who is scaled down walks and glides more slowly too.
    bool AffecSpeedByScale = false;
};

}  // namespace Fennic::Velin
