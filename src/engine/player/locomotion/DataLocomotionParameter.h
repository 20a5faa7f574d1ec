// How fast the player walks and how he teleports. The locomotion controller has one of these as its default, and a
// scene puts another in force with a `LocomotionParameterSetter`:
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
    /// Off, the player moves only while a command frees him.
    bool EnableLocomotion = true;

    float MoveSpeedRun = 4;        // with the stick pushed past the run threshold
    float MoveSpeedWalk = 2;       // just below that threshold; less for a smaller push
    float MoveSpeedCrouch = 1;     // the top speed while crouched
    float MoveSpeedTeleport = 20;  // of the glide

    float VignetteDuration = 0.3f;  // of the vignette's fade in, and of its fade out
    float VignetteSmoothness = 0.25f;
    float TurnFadeDuration = 0.3f;  // the view clears in half of this after a snap turn

    bool AllowTeleport = true;
    bool CanCrouchTeleport = false;
    bool FastTeleport = true;  // nothing reads it

    /// A glide takes at most `TeleportTimeMax`. If that is 0, the player is warped behind a fade instead.
    bool LimitTeleportTime = true;
    float TeleportTimeMax = 0.5f;

    float WarmUpBeforeTeleport = 0.15f;    // a stick that is let go sooner does not teleport
    float FadeDurationInTeleport = 0.25f;  // the fade out and the fade in of a warp together

    float TeleportArcVelocity = 5;
    glm::vec3 TeleportArcGravity{0, -9.81f, 0};

    // The hand's pitch within the source range becomes the arc's launch pitch within the target range.
    float TeleportArcSourceAngleMin = -30;
    float TeleportArcSourceAngleMax = 60;
    float TeleportArcTargetAngleMin = -45;
    float TeleportArcTargetAngleMax = 89;

    /// Whether a player who is scaled down also walks and glides more slowly.
    bool AffecSpeedByScale = false;
};

}  // namespace Fennic::Velin
