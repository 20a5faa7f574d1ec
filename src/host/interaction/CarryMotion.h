// Moves a thing along with whatever holds it, and throws it when a hand lets go. `CarryInteractable` has one; a kind of
// thing with needs of its own derives from it:
//
//     m_grab.Initialize(this, Self()->Get<Host::Body>());
//     m_grab.Grab();                                  // behind the base's `OnSelectEntering`
//     m_grab.Drop();                                  // behind the base's `OnSelectExiting`
//     m_grab.ProcessInteractable(phase);              // in every phase
//
// The thing glides to the hand first, and then sticks to it. It follows the first of those that hold it. Who takes it
// without a grab moves it all the same, but its body stays as it is, and it is never thrown.
#pragma once

#include "host/animation/clips/Curve.h"
#include "host/interaction/InteractionArgs.h"
#include "host/interaction/Interactor.h"
#include "host/interaction/ThrowRecord.h"

#include <optional>

namespace Host {

class Body;

/// Where the attach point of a thing lies: as its transform says in each frame, or fixed to its centre of mass when it
/// is taken.
HOST_ENUM(AttachPointCompatibilityMode, Default, Legacy)

/// What content sets. Code can write it too, at any time.
struct CarrySettings {
    HOST_TYPE(CarrySettings, void, HOST_FIELD(m_AttachTransform), HOST_FIELD(m_AttachEaseInTime),
              HOST_FIELD(m_MovementType), HOST_FIELD(m_VelocityDamping), HOST_FIELD(m_VelocityScale),
              HOST_FIELD(m_AngularVelocityDamping), HOST_FIELD(m_AngularVelocityScale), HOST_FIELD(m_TrackPosition),
              HOST_FIELD(m_SmoothPosition), HOST_FIELD(m_SmoothPositionAmount), HOST_FIELD(m_TightenPosition),
              HOST_FIELD(m_TrackRotation), HOST_FIELD(m_SmoothRotation), HOST_FIELD(m_SmoothRotationAmount),
              HOST_FIELD(m_TightenRotation), HOST_FIELD(m_ThrowOnDetach), HOST_FIELD(m_ThrowSmoothingDuration),
              HOST_FIELD(m_ThrowSmoothingCurve), HOST_FIELD(m_ThrowVelocityScale),
              HOST_FIELD(m_ThrowAngularVelocityScale), HOST_FIELD(m_ForceGravityOnDetach),
              HOST_FIELD(m_RetainTransformParent), HOST_FIELD(m_AttachPointCompatibilityMode))

    Ref<Transform> m_AttachTransform;  // the part that comes to lie in the hand; without one, the thing's own place
    float m_AttachEaseInTime = 0.15f;  // seconds until it has reached the hand
    MovementType m_MovementType = MovementType::Instantaneous;

    // Pushing it along: the share of its speed that it loses in a step, and of the missing way that it makes up for.
    float m_VelocityDamping = 1;
    float m_VelocityScale = 1;
    float m_AngularVelocityDamping = 1;
    float m_AngularVelocityScale = 1;

    // Following: smoothly, it covers a part of the way in each second, and then a fixed part of the rest.
    bool m_TrackPosition = true;
    bool m_SmoothPosition = false;
    float m_SmoothPositionAmount = 5;
    float m_TightenPosition = 0.5f;
    bool m_TrackRotation = true;
    bool m_SmoothRotation = false;
    float m_SmoothRotationAmount = 5;
    float m_TightenRotation = 0.5f;

    // Throwing: with the speed that the hand had over so many seconds, weighted from 0 (long ago) to 1 (just now).
    bool m_ThrowOnDetach = true;
    float m_ThrowSmoothingDuration = 0.5f;
    Curve m_ThrowSmoothingCurve = Curve::Straight(0, 1, 1, 1);
    float m_ThrowVelocityScale = 3.5f;
    float m_ThrowAngularVelocityScale = 1;
    bool m_ForceGravityOnDetach = false;

    bool m_RetainTransformParent = true;  // it goes back to the parent that it had
    AttachPointCompatibilityMode m_AttachPointCompatibilityMode = AttachPointCompatibilityMode::Default;
};

class CarryMotion : public CarrySettings {
    HOST_TYPE(CarryMotion, CarrySettings)

public:
    CarryMotion() = default;
    virtual ~CarryMotion() = default;

    /// What it moves. Without a body a thing is moved, but never thrown.
    void Initialize(const Ref<Interactable>& owner, const Ref<Body>& body);
    bool IsInitialized() const { return m_Owner != nullptr; }

    /// The owner has been taken by somebody, and nobody held it before; the one that it followed has let go.
    virtual void Grab();
    virtual void Drop();

    void ProcessInteractable(UpdatePhase phase);

    /// The part of the thing that comes to lie in this interactor.
    virtual Ref<Transform> GetAttachTransform(const Ref<Interactor>& interactor);

    /// Also while it is held.
    void SetMovementType(MovementType type);

    /// What was let go just now stays where it is.
    void CancelThrow() { m_detachRequestedAt.reset(); }

protected:
    /// In the late step after a drop, if nobody has taken the thing meanwhile: throws it.
    virtual void Detach();

    virtual void SetupRigidbodyGrab(Body& body);
    virtual void SetupRigidbodyDrop(Body& body);

    /// Moves the target pose on, towards where the interactor has the thing.
    virtual void UpdateTarget(const Ref<Interactor>& interactor, float timeDelta);
    glm::vec3 GetWorldAttachPosition(const Ref<Interactor>& interactor) const;
    glm::quat GetWorldAttachRotation(const Ref<Interactor>& interactor) const;

    /// Puts the thing at the target pose at once, as far as position and rotation are tracked.
    void PutAtTarget() const;

    Ref<Interactable> m_Owner;
    Ref<Body> m_Rigidbody;
    glm::vec3 m_TargetWorldPosition{0};
    glm::quat m_TargetWorldRotation{1, 0, 0, 0};
    glm::vec3 m_DetachVelocity{0};
    glm::vec3 m_DetachAngularVelocity{0};

private:
    bool IsLegacy() const { return m_AttachPointCompatibilityMode == AttachPointCompatibilityMode::Legacy; }
    bool IsEasing() const { return m_AttachEaseInTime > 0 && m_CurrentAttachEaseTime <= m_AttachEaseInTime; }

    /// Of the thing: its centre of mass in legacy mode.
    glm::vec3 Position() const;

    void MoveBy(MovementType type);
    void UpdateInteractorLocalPose(const Ref<Interactor>& interactor);
    void BeginFollowing(const Ref<Interactor>& interactor);
    void Follow(const Ref<Interactor>& interactor, float timeDelta);
    void PushToTarget() const;
    void MoveBodyToTarget() const;
    void ReturnToParent();
    void FinishDrop();

    Ref<Interactor> m_followed;

    // The thing's pose as seen from its attach point.
    glm::vec3 m_InteractorLocalPosition{0};
    glm::quat m_InteractorLocalRotation{1, 0, 0, 0};

    MovementType m_CurrentMovementType = MovementType::Instantaneous;
    float m_CurrentAttachEaseTime = 0;
    ThrowRecord m_throw;
    std::optional<std::int64_t> m_detachRequestedAt;  // the number of that frame
    Ref<Transform> m_OriginalSceneParent;

    // How the body was before.
    bool m_WasKinematic = false;
    bool m_UsedGravity = false;
    float m_OldDrag = 0;
    float m_OldAngularDrag = 0;
};

}  // namespace Host
