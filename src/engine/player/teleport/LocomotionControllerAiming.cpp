// The teleport mode: while the stick is held, an arc is cast from the hand in every frame, and its landing is shown.
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/ArcCaster.h"
#include "engine/player/teleport/BaseVisualTeleport.h"
#include "engine/player/teleport/DataVisualTeleport.h"
#include "engine/player/teleport/ITeleportTarget.h"
#include "engine/player/teleport/TeleportReticle.h"
#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Velin {
namespace {

using Platform::VRPlatformManager;
using Platform::VRDefine::Buttons;
using ReticleMode = TeleportReticle::VisiblityModeType;

constexpr glm::vec2 StickForward{0, 1};

/// Whether the stick is still pushed to any side, or the key that began the aiming is still down.
bool IsHolding(Platform::VRDefine::HandType hand) {
    // All four directions count, so that he can swing the stick to the side to choose his rotation
    // without ending the aiming.
    constexpr std::array Holds{Buttons::Teleport, Buttons::MoveUp, Buttons::MoveRight, Buttons::MoveLeft,
                               Buttons::MoveDown};
    const auto platform = VRPlatformManager::Platform();
    return std::ranges::any_of(Holds, [&](Buttons button) { return platform->GetButton(hand, button); });
}

void Highlight(const Host::Ref<ITeleportTarget>& target, bool isHighlighted) {
    if (const auto visual = target ? target->Visual() : nullptr) {
        visual->Highlight(isHighlighted);
    }
}

/// Returns the rotation that lies on a surface and looks as nearly along `rotation` as it can.
glm::quat LaidOn(const glm::quat& rotation, const glm::vec3& normal) {
    // Projecting the forward axis drops its tilt: on level ground, a hand that points north and 30
    // degrees down gives a pointer that lies flat and points north.
    return Host::LookRotation(Host::ProjectOnPlane(rotation * Host::Axis::Forward, normal), normal);
}

}  // namespace

// ---- Beginning and ending ----

bool LocomotionController::CanAcceptTeleport(HandType hand) const {
    // In the hybrid mode only the right hand teleports. `UpdateTeleportInput` asks again while he
    // aims, so crouching can end the aiming.
    const auto mode = EffectiveStickMode(StickManipulationMode());
    const bool isTeleportHand = mode == StickManipulationModeType::TeleportOnly ||
                                (mode == StickManipulationModeType::Hybrid && hand == HandType::Right);
    const DataLocomotionParameter& parameter = *CurrentParameter();
    return isTeleportHand && parameter.AllowTeleport && (parameter.CanCrouchTeleport || !m_isCrouch);
}

void LocomotionController::UpdateTeleportInput() {
    if (m_isTeleportMode) {
        const bool isHolding = IsHolding(m_teleportHand);
        if (!isHolding || !CanAcceptTeleport(m_teleportHand)) {
            // Letting go accepts the landing; a permission lost while he still holds cancels it.
            EndTeleportMode(!isHolding);
        }
        return;
    }
    // The right hand is asked first, so it wins if both begin at once and both may teleport.
    for (const HandType hand : {HandType::Right, HandType::Left}) {
        if (CanAcceptTeleport(hand) && VRPlatformManager::Platform()->GetButtonPressed(hand, Buttons::Teleport)) {
            StartTeleportMode(hand);
            return;
        }
    }
}

void LocomotionController::StartTeleportMode(HandType hand) {
    StopTurning();
    m_isTeleportMode = true;
    m_teleportHand = hand;
    m_transformTeleportStart = hand == HandType::Right ? &TrackingSpace::RightHand() : &TrackingSpace::LeftHand();
    // A longer wait that already runs is kept. With a warm-up of 0.5, a counter of 0.2 rises to
    // 0.5, but one of 2 stays.
    if (const float warmUp = CurrentParameter()->WarmUpBeforeTeleport;
        warmUp > 0 && m_timeCooldownTeleportCurrent <= warmUp) {
        m_timeCooldownTeleportCurrent = m_timeCooldownTeleportMax = warmUp;
    }
    m_subjectTeleportModeChanged.Publish(true);
}

void LocomotionController::EndTeleportMode(bool isAccepted) {
    // Copied first, because `DisableTeleportSystem` clears `m_lastLanding` through `HideAim`.
    const auto [hit, target] = m_lastLanding;
    DisableTeleportSystem();
    if (isAccepted && m_isAllowMove && !m_isTeleportInProgress && !IsTeleportInCooldown() && target &&
        !target->IsLocked()) {
        TeleportToTarget(target, GetTeleportRotation(), hit);
        // Reset only now, because the rotation passed above still depends on the stick's last
        // direction.
        m_lastTeleportAxis = StickForward;
    }
}

void LocomotionController::DisableTeleportSystem() {
    m_isTeleportMode = false;
    HideAim();
    m_subjectTeleportModeChanged.Publish(false);
}

void LocomotionController::HideAim() {
    SetLanding({});
    if (m_arcCaster) {
        m_arcCaster->SetVisible(false);
    }
    if (m_reticle) {
        m_reticle->SetVisibleMode(ReticleMode::None);
    }
}

glm::quat LocomotionController::GetTeleportRotation() const {
    // Without this option he keeps the heading of his head. With it, the stick turns him relative
    // to the heading of the aiming hand.
    if (!m_rotateOnTeleport) {
        return PlayerMath::Heading(TrackingSpace::Head().Rotation());
    }
    return PlayerMath::StickHeading(m_lastTeleportAxis) * PlayerMath::Heading(m_transformTeleportStart->Rotation());
}

// ---- The cast of one frame ----

void LocomotionController::CastTeleport(const EntityPlayer& player) {
    // Comes before the cast is shown, because both `ShowLanding` and `ShowRefusal` turn the
    // pointer by this axis.
    ChooseTeleportAxis();
    const CastArcArguments arc = CalculateCastArgs(m_transformTeleportStart->GetPose());
    if (!ValidateCastable(player, arc.ArcPositionStart)) {
        // Drops the landing of the previous frame too; otherwise letting go now would still
        // teleport him there.
        HideAim();
        return;
    }
    SetLanding(CastArc(arc));
    if (m_lastLanding.target) {
        ShowLanding();
    } else {
        ShowRefusal();
    }
}

// A stick that springs back to its centre keeps the direction that it had last.
void LocomotionController::ChooseTeleportAxis() {
    const glm::vec2 axis =
        m_rotateByControllerAxis ? VRPlatformManager::Platform()->GetAxisStick2D(m_teleportHand) : StickForward;
    if (!Host::NearlyEqual(glm::dot(axis, axis), 0)) {
        m_lastTeleportAxis = axis;
    }
}

CastArcArguments LocomotionController::CalculateCastArgs(const Host::Pose& hand) const {
    const DataLocomotionParameter& parameter = *CurrentParameter();
    const glm::vec3 forward = hand.rotation * Host::Axis::Forward;
    // Pitch is 0 at the horizon and negative above it: a hand raised by 30 degrees is 60 from up,
    // which gives -30. With a limit of -45 that is valid, while 50 degrees up is not.
    const float pitch = Host::Angle(forward, Host::Axis::Up) - 90;
    const bool isValid = pitch >= m_degreeLimitUp;

    const float rate =
        PlayerMath::RateIn(parameter.TeleportArcSourceAngleMin, parameter.TeleportArcSourceAngleMax, pitch);
    const float launchPitch =
        Host::Lerp(parameter.TeleportArcTargetAngleMin, parameter.TeleportArcTargetAngleMax, rate);
    // Only the hand's heading is used here, since its pitch has already gone into `launchPitch`.
    const glm::quat launch = PlayerMath::Heading(hand.rotation) * Host::AxisRotation(launchPitch, Host::Axis::Right);
    const glm::vec3 direction = isValid ? launch * Host::Axis::Forward : forward;

    return {.ArcPositionStart = hand.position,
            .ArcVelocity = direction * parameter.TeleportArcVelocity,
            .ArcGravity = parameter.TeleportArcGravity,
            .LayerMaskRaycast = m_layerMaskTeleport,
            .ValidArc = isValid};
}

// A hand that is pushed through a wall cannot cast.
bool LocomotionController::ValidateCastable(const EntityPlayer& player, const glm::vec3& arcStart) const {
    const Host::Bounds body = player.CharaMove()->Bounds();
    // Keeps the start of the line inside the body. For a body from 0 to 1.8 and a precision of
    // 0.1, a head at 1.95 gives 1.7.
    const float height = Host::Clamp(TrackingSpace::Head().Position().y, body.low.y + m_teleportArcCastPrecision,
                                     body.high.y - m_teleportArcCastPrecision);
    return !body.IsEmpty() &&
           !ArcCaster::CastByPosition({body.Centre().x, height, body.Centre().z}, arcStart, m_layerMaskTeleport);
}

void LocomotionController::SetLanding(TeleportLanding landing) {
    const Target before = std::exchange(m_lastLanding, std::move(landing)).target;
    // While the target stays the same, its marker is not touched. On a change the old one goes out
    // first, so a marker that both share ends up lit.
    if (before != m_lastLanding.target) {
        Highlight(before, false);
        Highlight(m_lastLanding.target, true);
    }
}

void LocomotionController::ShowLanding() {
    const auto& [hit, target] = m_lastLanding;
    const glm::vec3 position = target->FindTeleportPosition(hit);
    const bool isLocked = IsTeleportInCooldown() || target->IsLocked();
    ReticleMode mode = ReticleMode::ValidFree;
    // The lock is tested first: arc and reticle then show even on a target that would hide them,
    // so he sees that he cannot go.
    if (isLocked) {
        mode = ReticleMode::Locked;
    } else if (!target->IsReticleShow()) {
        mode = ReticleMode::None;
    } else if (target->IsShowAsSnap()) {
        mode = ReticleMode::ValidSnapped;
        // Must follow the cast of this frame, because the bend lasts only until the next cast.
        m_arcCaster->SetMovedReticlePosition(position);
    }
    m_arcCaster->SetColor(isLocked ? m_dataVisual->ColorArcLocked : m_dataVisual->ColorArcValid);
    m_arcCaster->SetVisible(mode != ReticleMode::None);

    const glm::quat wanted = PlayerMath::StickHeading(m_lastTeleportAxis) * m_transformTeleportStart->Rotation();
    m_reticle->SetVisibleMode(mode);
    m_reticle->SetPosition(position);
    // The target has the last word on the rotation: a point that snaps shows its own, an area the
    // wanted one.
    m_reticle->SetPointerRotation(LaidOn(target->FindTeleportRotation(hit, wanted), target->FindReticleNormal(hit)));
}

void LocomotionController::ShowRefusal() {
    m_arcCaster->SetColor(m_dataVisual->ColorArcInvalid);
    m_arcCaster->SetVisible(true);
    // An arc that strikes nothing has no place for the cross.
    m_reticle->SetVisibleMode(m_lastLanding.hit.collider ? ReticleMode::Invalid : ReticleMode::None);
    // Without a strike, place and normal come from an empty hit, but the reticle is hidden then.
    m_reticle->SetPosition(m_lastLanding.hit.point);
    m_reticle->SetPointerRotation(LaidOn(PlayerMath::StickHeading(m_lastTeleportAxis), m_lastLanding.hit.normal));
}

}  // namespace Fennic::Velin
