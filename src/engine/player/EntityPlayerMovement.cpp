// Every way to move or turn the player, each of which takes the tracking space along.
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "host/frame/Finally.h"
#include "host/physics/Queries.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Velin {
namespace {

using Host::Axis::Up;
using PlayerMath::Flat;

/// Returns the degrees that the view must turn to the right, so that the head looks along the rotation's heading.
float YawTo(const glm::quat& rotation) {
    return PlayerMath::YawBetween(TrackingSpace::Head().Forward(), rotation * Host::Axis::Forward);
}

// Orbits the tracking space's origin around the vertical line through the head, so the head stays
// at its point in the world and only the direction of the view changes.
void TurnAboutHead(float degrees) {
    TrackingSpace::Root().TurnAbout(TrackingSpace::Head().Position(), Up, degrees);
}

}  // namespace

// ---- Warps ----

void EntityPlayer::MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation, WarpMode mode) {
    StopMoving();
    WarpPlayerImplement({position, rotation, Place()->LocalScale()}, mode);
}

void EntityPlayer::MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation) {
    MoveToPositionRotation(position, rotation, WarpMode::TeleportMove);
}

void EntityPlayer::MoveToTransform(const TransformRef& transform, WarpMode mode) {
    // The target's pose is copied before anything moves. A target that hangs on the player would
    // otherwise shift the goal while the warp is running. The constraint stays suspended until the
    // scope ends.
    const Host::Pose pose = transform->GetPose();
    SuspendConstraint();
    const Host::Finally resume([this] { ResumeConstraint(); });
    MoveToPositionRotation(pose.position, pose.rotation, mode);
}

// Turns first, then moves, then scales. `ForceWarp` gives the tracking space and the root the
// goal's whole rotation, `TeleportMove` uses only its heading, and without a mode `goal.rotation`
// is ignored.
void EntityPlayer::WarpPlayerImplement(const Host::ScaledPose& goal, std::optional<WarpMode> mode) {
    Host::Transform& space = TrackingSpace::Root();
    {
        const TrackingSpace::Jump jump;
        if (mode == WarpMode::ForceWarp) {
            Platform::VRPlatformManager::Platform()->StraightenHead();
            space.SetRotation(Host::Normalised(goal.rotation));
            Place()->SetRotation(space.Rotation());
        } else if (mode == WarpMode::TeleportMove) {
            // The view turns by the difference, while the root takes the heading itself. If the
            // head looks along 30 degrees and the goal faces 90, the tracking space turns by 60
            // and the root ends at 90.
            TurnAboutHead(YawTo(goal.rotation));
            Place()->SetRotation(PlayerMath::Heading(goal.rotation));
        }
        ForceMoveInternal(goal.position);  // after the turn, which may have moved the head
    }
    // The pivot is a child of the root and has turned with it, so it needs the rotation of the
    // tracking space again.
    m_cameraPivot->SetRotation(space.Rotation());
    UpdatePlayareaTransformAsContinuousMovement();
    m_subjectPlayerTransformChanged.Publish();
    // The scale follows the first event, so its listeners still find the old scale on the root.
    // Those of the second event find the new one.
    Place()->SetLocalScale(goal.scale);
    UpdatePlayareaTransform(space.Rotation());
    m_subjectPlayerTransformInitialized.Publish();
}

void EntityPlayer::ForceMove(const glm::vec3& position) {
    const TrackingSpace::Jump jump;
    ForceMoveInternal(position);
    // An angle of 0 turns nothing, but it brings the eye, the scale and the pivots up to date
    // after the move.
    RotateAngle(0);
}

void EntityPlayer::ForceMove(const glm::vec3& position, const glm::quat& rotation) {
    {
        const TrackingSpace::Jump jump;
        // The move comes first and puts the head above or below the eye. The turn goes about the
        // head and therefore leaves it there.
        ForceMoveInternal(position);
        SetRotation(rotation);
    }
    m_subjectPlayerTransformChanged.Publish();
}

void EntityPlayer::ForceMoveInternal(const glm::vec3& position) {
    m_charaMove->ForceMove(position, true);
    MoveToCameraPivot();
    // Without the new starting pose, the next step of an eased move would count this jump again:
    // after a jump of 2 m, the view would be 4 m further on.
    if (m_easedFrom) {
        m_easedFrom = Place()->GetPose();  // the view has come along already
    }
}

// ---- Scripted moves ----

void EntityPlayer::InternalApplyCoodinate(const ParamCoodinate& coord, const TransformRef& pivot) {
    if (const auto locomotion = LocomotionController::Find()) {
        locomotion->SetViewDownedForCrouch(false);
    }
    if (!coord.IsKeepRotation) {
        Platform::VRPlatformManager::Platform()->StraightenHead();
    }
    const Host::Transform& root = *Place();
    // All three goals are calculated from the root as it stands before the warp changes it. With
    // `IsKeepRotation` the empty mode leaves both the view and the root unturned.
    WarpPlayerImplement({coord.CalculateWorldPosition(root, pivot), coord.CalculateWorldRotation(root, pivot),
                         coord.CalculateLocalScale(root, pivot)},
                        coord.IsKeepRotation ? std::nullopt : std::optional(WarpMode::TeleportMove));
}

Host::Sequence EntityPlayer::InternalCreateMoveTweenSequence(const ParamCoodinate& coord, const TransformRef& pivot,
                                                             const ParamEntityEasing& ease) {
    const Host::Ref self(this);
    const auto locomotion = LocomotionController::Find();
    Host::Sequence tween = CreateGeneralMoveTween(coord, pivot, ease);
    // Counted from creation until the kill. If one tween turns him and another moves him, the
    // first kill takes the count from 2 to 1 and leaves everything as it is; only the last one
    // cleans up.
    ++m_easedMoves;
    SuspendConstraint();  // not only at the tween's start: its old offsets would make him jump before that
    tween.OnStart([=] {
        // A second move that starts later must keep the pose of the first, or the view would miss
        // what the body has moved since the last step.
        if (!self->m_easedFrom) {
            self->m_easedFrom = self->Place()->GetPose();
        }
        if (locomotion) {
            locomotion->ReserveLocomotionMode(LocomotionController::ModeReserveType::DisableBySystem, self);
        }
    });
    tween.OnStep([=] {
        const Host::Pose now = self->Place()->GetPose();
        // Passes on only what is new since the last step of whichever tween. If two tweens run and
        // the body went from 1.0 to 1.3, the first callback moves the view by 0.3 and the second
        // by nothing.
        self->TakeViewAlong(std::exchange(self->m_easedFrom, now).value_or(now), now);
    });
    tween.OnKill([=] {
        // The player may be gone by the time the tween is killed. The locomotion must get its mode
        // back even then.
        if (self && --self->m_easedMoves > 0) {
            return;  // another one goes on
        }
        if (self) {
            self->m_easedFrom.reset();
            self->ResumeConstraint();
        }
        if (locomotion) {
            locomotion->DisposeLocomotionMode(self);
        }
    });
    return tween.LinkTo(this);
}

void EntityPlayer::TakeViewAlong(const Host::Pose& before, const Host::Pose& after) {
    Host::Transform& space = TrackingSpace::Root();
    // The turn in world space. If the body goes from (0, 0, 0) to (1, 0, 0) and turns 90 degrees
    // to the right, an origin at (0, 0, 1) comes to (2, 0, 0): still 1 m ahead of him.
    const glm::quat turn = Host::Normalised(after.rotation * glm::inverse(before.rotation));
    space.SetPosition(after.position + turn * (space.Position() - before.position));
    space.SetRotation(Host::Normalised(turn * space.Rotation()));
    UpdatePlayareaTransform(space.Rotation());
}

void EntityPlayer::RideAlong() {
    // An eased move takes the view along by itself, with what carries him.
    const TransformRef carrier = m_easedFrom ? nullptr : TargetAttachTransform();
    const std::uint32_t version = carrier ? carrier->PoseVersion() : 0;
    // Needs the same carrier as last time, since only then does `m_carrierPose` tell how far it
    // has moved. A new carrier is just recorded below. An eased move clears the record, so what
    // the carrier did meanwhile is not applied afterwards.
    if (carrier && carrier == m_carrier && version != m_carrierVersion) {
        TakeViewAlong(m_carrierPose, carrier->GetPose());
    }
    if (carrier != m_carrier || version != m_carrierVersion) {
        m_carrier = carrier;
        m_carrierVersion = version;
        m_carrierPose = carrier ? carrier->GetPose() : Host::Pose();
    }
}

void EntityPlayer::MoveToGround() {
    if (!m_enableGroundCheck) {
        return;
    }
    // Starts above the feet and reaches as far below them: with 0.3, the ray covers 0.6 m.
    const Host::Ray down{Place()->Position() + Up * m_groundCheckDistance, -Up};
    if (const auto ground = Host::Physics::Cast(down, 2 * m_groundCheckDistance,
                                                {m_groundCheckLayerMask, Host::Physics::Triggers::Ignore})) {
        Place()->SetPosition(ground->point);
    }
    // Also runs when no ground was hit, so the view's height always follows the eye here.
    MoveVerticalToCameraPivot();
}

// ---- Turning ----

void EntityPlayer::RotateAngle(float angle) {
    TurnAboutHead(angle);
    m_cameraPivot->SetRotation(TrackingSpace::Root().Rotation());
    UpdatePlayareaTransformAsContinuousMovement();
}

void EntityPlayer::SetRotation(const glm::quat& rotation) {
    RotateAngle(YawTo(rotation));
}

void EntityPlayer::Rotate(const glm::quat& rotation) {
    // The eye's local rotation is the view's turn relative to the body. With a heading of 90
    // degrees and a view turned by 20, he looks along 110.
    SetRotation(rotation * m_cameraPivot->LocalRotation());
}

void EntityPlayer::RotateFixEntityPlayerToHead() {
    constexpr float Shortest = 1e-4f;
    const glm::vec3 look = Flat(TrackingSpace::Head().Forward());
    const glm::vec3 front = Flat(Place()->Forward());
    // A look straight up or down has almost no horizontal part, and so no heading to turn to.
    if (glm::length(look) < Shortest || glm::length(front) < Shortest) {
        return;
    }
    Place()->Turn({0, PlayerMath::YawBetween(front, look), 0});
    if (m_easedFrom && !IsTurningSlowly()) {  // a slow turn goes on from where it was
        m_easedFrom->rotation = Place()->Rotation();
    }
    m_cameraPivot->SetRotation(Place()->Rotation());
    UpdatePlayareaTransformAsContinuousMovement();
    m_subjectPlayerTransformChanged.Publish();
}

// ---- Bringing the tracking space to the body ----

void EntityPlayer::MoveToCameraPivot() {
    // Keeps the horizontal way from head to origin. With the origin at x = 0, the head at 0.4 and
    // the eye at 3, the origin goes to 2.6 and the head arrives at 3.
    MoveToCameraPivot(Flat(TrackingSpace::Root().Position() - TrackingSpace::Head().Position()));
}

void EntityPlayer::MoveToCameraPivot(const glm::vec3& headToRootOffset) {
    TrackingSpace::Root().SetPosition(m_cameraPivot->Position() + headToRootOffset);
}

void EntityPlayer::BringHeadBack(float distance) {
    constexpr float Noticeable = 0.1f;  // metres
    const float way = glm::length(Flat(TrackingSpace::Head().Position() - Place()->Position()));
    if (way <= distance) {
        return;
    }
    const TrackingSpace::Jump jump;
    MoveToCameraPivot();
    // Shorter corrections, such as 5 cm, happen without a fade.
    if (way > Noticeable) {
        VelinManager::Screen()->DoRecenterFade();
    }
}

void EntityPlayer::MoveVerticalToCameraPivot() {
    Host::Transform& space = TrackingSpace::Root();
    // Replaces only the height, so the head stays above the same point of the floor.
    space.SetPosition(Flat(space.Position()) + Up * m_cameraPivot->Position().y);
}

}  // namespace Fennic::Velin
