/*
 * Keeps a target pose for the held thing and brings the thing there. The update phase moves the
 * target towards the hand and records the hand's pose for the throw. Without a body, or when
 * moving instantaneously, the thing is put at the target at once; otherwise the fixed phase drives
 * the body there. `Grab` saves the body's settings and the parent, `Drop` restores them and
 * requests a throw, and the late phase carries it out.
 */
#include "host/interaction/CarryMotion.h"

#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"

namespace Host {

void CarryMotion::Initialize(const Ref<Interactable>& owner, const Ref<Body>& body) {
    m_Owner = owner;
    m_Rigidbody = body;
    // Needs the new body: without one, `MoveBy` falls back to instantaneous movement.
    MoveBy(m_MovementType);
}

Ref<Transform> CarryMotion::GetAttachTransform(const Ref<Interactor>& /*interactor*/) {
    return m_AttachTransform ? m_AttachTransform : Ref<Transform>(m_Owner->Place());
}

glm::vec3 CarryMotion::Position() const {
    return IsLegacy() && m_Rigidbody ? m_Rigidbody->CentreOfMass() : m_Owner->Place()->Position();
}

// ---- Taking and letting go ----

void CarryMotion::Grab() {
    const Ref<Interactor> holder = m_Owner->FirstSelecting();
    // At the top level the thing no longer moves along with its old parent.
    m_OriginalSceneParent = m_Owner->Place()->Parent();
    m_Owner->Place()->SetParent(nullptr);
    // The holder's override wins over the thing's own setting. This must come before the body is
    // set up, which depends on the current movement type.
    MoveBy(holder->MovementTypeOverride().value_or(m_MovementType));
    m_isGrabbed = true;
    if (m_Rigidbody) {
        SetupRigidbodyGrab(*m_Rigidbody);
    }
    m_DetachVelocity = m_DetachAngularVelocity = glm::vec3(0);
    // Restarts the glide to the hand.
    m_CurrentAttachEaseTime = 0;
    BeginFollowing(holder);
    // Legacy mode keeps this pose for the whole grab, while `Follow` renews it in each frame
    // otherwise.
    UpdateInteractorLocalPose(holder);
    m_throw.Begin(holder, *holder->GetAttachTransform(m_Owner));
}

void CarryMotion::Drop() {
    if (m_RetainTransformParent) {
        ReturnToParent();
    }
    if (m_Rigidbody) {
        SetupRigidbodyDrop(*m_Rigidbody);
    }
    m_isGrabbed = false;
    MoveBy(m_MovementType);
    // This is only a request, so `CancelThrow` or a new grab can still prevent the throw.
    m_detachRequestedAt = Clock::FrameCount();
    if (m_ThrowOnDetach) {
        // Must be worked out before the record ends below. With a scale of 3.5, a mean velocity of
        // (2, 0, 0) becomes (7, 0, 0).
        const ThrowRecord::Speed speed = m_throw.Mean(m_ThrowSmoothingDuration, m_ThrowSmoothingCurve);
        m_DetachVelocity = speed.velocity * m_ThrowVelocityScale;
        m_DetachAngularVelocity = speed.angularVelocity * m_ThrowAngularVelocityScale;
    }
    m_throw.End();
}

void CarryMotion::ReturnToParent() {
    if (!m_OriginalSceneParent) {
        return;
    }
    if (!m_OriginalSceneParent->Self()->IsActiveInHierarchy()) {
        Log::Warning(
            "Retain Transform Parent is set to true, and has a non-null Original Scene Parent. However, the old parent "
            "is deactivated so we are choosing not to re-parent upon dropping.",
            m_Owner.HostObject());
    } else if (m_Owner->Self()->IsActiveInHierarchy()) {
        m_Owner->Place()->SetParent(m_OriginalSceneParent);
    }
}

// Only the next late step may throw: a thing that is switched off right after the drop misses it.
void CarryMotion::FinishDrop() {
    // Taking the request out lets each drop throw at most once. After a drop in frame 100, the
    // late step of frame 100 or 101 may throw, that of 102 no longer.
    const auto requestedAt = std::exchange(m_detachRequestedAt, std::nullopt);
    if (requestedAt && Clock::FrameCount() <= *requestedAt + 1 && !m_Owner->IsSelected()) {
        Detach();
    }
}

void CarryMotion::Detach() {
    if (m_ThrowOnDetach && m_Rigidbody) {
        m_Rigidbody->SetVelocity(m_DetachVelocity);
        m_Rigidbody->SetAngularVelocity(m_DetachAngularVelocity);
    }
}

void CarryMotion::SetupRigidbodyGrab(Body& body) {
    // Saves the settings before changing them, so a second call without `SetupRigidbodyDrop` in
    // between would save the held state as the original one.
    m_WasKinematic = body.IsKinematic();
    m_UsedGravity = body.UsesGravity();
    m_OldDrag = body.Drag();
    m_OldAngularDrag = body.AngularDrag();
    // Velocity tracking steers by velocities, which need a body that is not kinematic.
    body.SetIsKinematic(m_CurrentMovementType != MovementType::VelocityTracking);
    body.SetIsShownBetweenSteps(false);
    body.SetUsesGravity(false);
    body.SetDrag(0);
    body.SetAngularDrag(0);
}

void CarryMotion::SetupRigidbodyDrop(Body& body) {
    body.SetIsKinematic(m_WasKinematic);
    body.SetIsShownBetweenSteps(true);
    // Forced gravity waits until nobody holds the thing. Otherwise changing the movement type
    // during a grab would save it as the body's own setting.
    body.SetUsesGravity(m_UsedGravity || (m_ForceGravityOnDetach && !m_Owner->IsSelected()));
    body.SetDrag(m_OldDrag);
    body.SetAngularDrag(m_OldAngularDrag);
}

void CarryMotion::SetMovementType(MovementType type) {
    m_MovementType = type;
    const bool isBodySetUp = m_isGrabbed && m_Rigidbody;
    if (isBodySetUp) {
        // Restores the original settings first, so that the setup below saves those and not the
        // zero drag of a held body.
        SetupRigidbodyDrop(*m_Rigidbody);
    }
    const Ref<Interactor> holder = m_Owner ? m_Owner->FirstSelecting() : nullptr;
    MoveBy(holder ? holder->MovementTypeOverride().value_or(type) : type);
    if (isBodySetUp) {
        SetupRigidbodyGrab(*m_Rigidbody);
    }
}

void CarryMotion::MoveBy(MovementType type) {
    m_CurrentMovementType = m_Rigidbody ? type : MovementType::Instantaneous;
}

// ---- Following ----

void CarryMotion::ProcessInteractable(UpdatePhase phase) {
    if (!m_Owner) {
        return;
    }
    // Comes before the search for a holder, because a thing to be thrown has none.
    if (phase == UpdatePhase::Late) {
        FinishDrop();
        return;
    }
    const Ref<Interactor> holder = m_Owner->FirstSelecting();
    if (!holder) {
        return;
    }
    if (phase == UpdatePhase::Update) {
        Follow(holder, Clock::FrameTime());
        m_throw.Add(*holder->GetAttachTransform(m_Owner), m_ThrowSmoothingDuration);
    } else if (phase == UpdatePhase::BeforeRender && !IsEasing()) {
        Follow(holder, 0);  // the hand may have moved since, but no time has passed
    } else if (phase == UpdatePhase::Fixed && m_CurrentMovementType == MovementType::VelocityTracking) {
        PushToTarget();
    } else if (phase == UpdatePhase::Fixed && m_CurrentMovementType == MovementType::Kinematic) {
        MoveBodyToTarget();
    }
}

void CarryMotion::BeginFollowing(const Ref<Interactor>& interactor) {
    m_followed = interactor;
    // The target starts at the thing's present pose, so that gliding and smoothing begin there
    // without a jump.
    m_TargetWorldPosition = Position();
    m_TargetWorldRotation = m_Owner->Place()->Rotation();
}

void CarryMotion::Follow(const Ref<Interactor>& interactor, float timeDelta) {
    if (m_followed != interactor) {
        BeginFollowing(interactor);  // somebody took it without a grab, as sockets may
    }
    // Renewed in each frame, so a moved or exchanged attach transform takes effect while the thing
    // is held.
    if (!IsLegacy()) {
        UpdateInteractorLocalPose(interactor);
    }
    UpdateTarget(interactor, timeDelta);
    if (m_CurrentMovementType == MovementType::Instantaneous) {
        PutAtTarget();
    }
}

void CarryMotion::UpdateInteractorLocalPose(const Ref<Interactor>& interactor) {
    const Ref<Transform> attach = GetAttachTransform(interactor);
    // The way from the attach point to the thing, in the attach point's axes. Without rotation or
    // scale, a thing at the origin with its attach point at (0, 0, 0.1) gets (0, 0, -0.1), and a
    // hand at (1, 1, 1) then puts it at (1, 1, 0.9).
    m_InteractorLocalPosition = attach->DirectionToLocal(Position() - attach->Position());
    m_InteractorLocalRotation = glm::inverse(attach->Rotation()) * m_Owner->Place()->Rotation();
    if (IsLegacy()) {
        m_InteractorLocalPosition /= interactor->GetAttachTransform(m_Owner)->WorldScale();
    }
}

glm::vec3 CarryMotion::GetWorldAttachPosition(const Ref<Interactor>& interactor) const {
    const Ref<Transform> hand = interactor->GetAttachTransform(m_Owner);
    // When rotation is not tracked, the thing keeps its own axes, and the offset must use them for
    // the attach point to meet the hand.
    const glm::quat axes = m_TrackRotation ? hand->Rotation() : m_Owner->Place()->Rotation();
    return hand->Position() + axes * m_InteractorLocalPosition;
}

glm::quat CarryMotion::GetWorldAttachRotation(const Ref<Interactor>& interactor) const {
    // Returning the present target leaves an untracked rotation unchanged.
    return m_TrackRotation ? interactor->GetAttachTransform(m_Owner)->Rotation() * m_InteractorLocalRotation
                           : m_TargetWorldRotation;
}

void CarryMotion::UpdateTarget(const Ref<Interactor>& interactor, float timeDelta) {
    const glm::vec3 position = GetWorldAttachPosition(interactor);
    const glm::quat rotation = GetWorldAttachRotation(interactor);
    if (IsEasing()) {
        // The share applies to the distance that is left. With 0.15 seconds and frames of 0.05,
        // the first shares are 0, 1/3 and 2/3, which leave all, 2/3 and 2/9 of the way to a
        // resting hand. `IsEasing` rules out a division by 0.
        const float share = m_CurrentAttachEaseTime / m_AttachEaseInTime;
        m_TargetWorldPosition = Lerp(m_TargetWorldPosition, position, share);
        m_TargetWorldRotation = Slerp(m_TargetWorldRotation, rotation, share);
        m_CurrentAttachEaseTime += timeDelta;
        return;
    }
    if (m_SmoothPosition) {
        // With an amount of 5 and a frame of 0.02 seconds, this step covers a tenth of the way;
        // tightening by 0.5 then halves the rest, leaving 0.45.
        m_TargetWorldPosition = Lerp(m_TargetWorldPosition, position, m_SmoothPositionAmount * timeDelta);
        m_TargetWorldPosition = Lerp(m_TargetWorldPosition, position, m_TightenPosition);
    } else {
        m_TargetWorldPosition = position;
    }
    if (m_SmoothRotation) {
        m_TargetWorldRotation = Slerp(m_TargetWorldRotation, rotation, m_SmoothRotationAmount * timeDelta);
        m_TargetWorldRotation = Slerp(m_TargetWorldRotation, rotation, m_TightenRotation);
    } else {
        m_TargetWorldRotation = rotation;
    }
}

// ---- The ways of getting there ----

void CarryMotion::PutAtTarget() const {
    if (m_TrackPosition) {
        m_Owner->Place()->SetPosition(m_TargetWorldPosition);
    }
    if (m_TrackRotation) {
        m_Owner->Place()->SetRotation(m_TargetWorldRotation);
    }
}

void CarryMotion::MoveBodyToTarget() const {
    if (m_TrackPosition) {
        // In legacy mode the target is meant for the centre of mass, but `MoveTo` places the
        // body's position, so the offset between them is added.
        const glm::vec3 fromCentre = m_Rigidbody->Position() - m_Rigidbody->CentreOfMass();
        m_Rigidbody->MoveTo(m_TargetWorldPosition + (IsLegacy() ? fromCentre : glm::vec3(0)));
    }
    if (m_TrackRotation) {
        m_Rigidbody->TurnTo(m_TargetWorldRotation);
    }
}

void CarryMotion::PushToTarget() const {
    const float seconds = Clock::FixedStep();
    if (m_TrackPosition) {
        const glm::vec3 missing = m_TargetWorldPosition - Position();
        // With damping and scale at 1, the old velocity is dropped and the new one covers the gap
        // in one step: 0.1 in 0.02 seconds gives 5.
        m_Rigidbody->SetVelocity(m_Rigidbody->Velocity() * (1 - m_VelocityDamping) +
                                 missing / seconds * m_VelocityScale);
    }
    if (m_TrackRotation) {
        const glm::quat missing = Normalised(m_TargetWorldRotation * glm::inverse(m_Owner->Place()->Rotation()));
        // A quaternion and its negative mean the same rotation. Choosing the one with positive w
        // turns the short way: 90 degrees back instead of 270 forward.
        const glm::quat shortest = missing.w < 0 ? -missing : missing;
        // Axis times angle per second, in radians. If no rotation is missing, the angle is 0 and
        // the axis does not matter.
        m_Rigidbody->SetAngularVelocity(m_Rigidbody->AngularVelocity() * (1 - m_AngularVelocityDamping) +
                                        glm::axis(shortest) * (glm::angle(shortest) / seconds) *
                                            m_AngularVelocityScale);
    }
}

}  // namespace Host
