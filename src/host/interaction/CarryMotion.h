// Moves a thing along with the hand or socket that holds it, and throws it when a hand lets go. `CarryInteractable`
// does this by itself. Other interactables can have a motion of their own:
//
//     m_grab.Initialize(this, Self()->Get<Host::Body>());
//     m_grab.Grab();                                  // after the base's `OnSelectEntering`
//     m_grab.Drop();                                  // after the base's `OnSelectExiting`
//     m_grab.ProcessInteractable(phase);              // in every phase
//
// The thing first glides to the hand, and then follows it. If several interactors hold it, it follows the first one. If
// `Grab` is not called, the thing moves all the same, but the settings of its body do not change, and it is never
// thrown.
#pragma once

#include "host/animation/clips/Curve.h"
#include "host/interaction/InteractionArgs.h"
#include "host/interaction/Interactor.h"
#include "host/interaction/ThrowRecord.h"

#include <optional>

namespace Host {

class Body;

/// How the thing is placed in the hand. `Default`: by its attach transform, read in each frame. `Legacy`: by its centre
/// of mass, relative to the attach transform at the time when it was taken.
HOST_ENUM(AttachPointCompatibilityMode, Default, Legacy)

/// The settings that authors make in content. Code can change them at any time.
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

    Ref<Transform> m_AttachTransform;  // the part that is placed in the hand; by default the thing's own transform
    float m_AttachEaseInTime = 0.15f;  // seconds that the thing takes to reach the hand
    MovementType m_MovementType = MovementType::Instantaneous;

    // For `MovementType::VelocityTracking`. Damping: the part of its speed that the body loses in each physics step.
    // Scale: the part of the remaining distance that it covers in each step.
    float m_VelocityDamping = 1;
    float m_VelocityScale = 1;
    float m_AngularVelocityDamping = 1;
    float m_AngularVelocityScale = 1;

    // Which parts of the hand's pose the thing follows. With smoothing, it covers only a part of the remaining distance
    // in each frame: first `Amount` times the frame's duration in seconds, then the fixed part `Tighten` of the rest.
    bool m_TrackPosition = true;
    bool m_SmoothPosition = false;
    float m_SmoothPositionAmount = 5;
    float m_TightenPosition = 0.5f;
    bool m_TrackRotation = true;
    bool m_SmoothRotation = false;
    float m_SmoothRotationAmount = 5;
    float m_TightenRotation = 0.5f;

    // Throwing: the thing gets the hand's mean velocity over the last `m_ThrowSmoothingDuration` seconds, times the
    // scales. The curve weights the frames, from 0 (oldest) to 1 (newest).
    bool m_ThrowOnDetach = true;
    float m_ThrowSmoothingDuration = 0.5f;
    Curve m_ThrowSmoothingCurve = Curve::Straight(0, 1, 1, 1);
    float m_ThrowVelocityScale = 3.5f;
    float m_ThrowAngularVelocityScale = 1;
    bool m_ForceGravityOnDetach = false;

    bool m_RetainTransformParent = true;  // after a drop, the thing returns to its earlier parent object
    AttachPointCompatibilityMode m_AttachPointCompatibilityMode = AttachPointCompatibilityMode::Default;
};

class CarryMotion : public CarrySettings {
    HOST_TYPE(CarryMotion, CarrySettings)

public:
    CarryMotion() = default;
    virtual ~CarryMotion() = default;

    /// Sets the thing to move. A thing without a body can be moved, but not thrown.
    void Initialize(const Ref<Interactable>& owner, const Ref<Body>& body);
    bool IsInitialized() const { return m_Owner != nullptr; }

    /// Call `Grab` when an interactor has taken the thing and none held it before, and `Drop` when the one that it
    /// follows has let go.
    virtual void Grab();
    virtual void Drop();

    void ProcessInteractable(UpdatePhase phase);

    /// Returns the part of the thing that is placed in the interactor's hand or socket.
    virtual Ref<Transform> GetAttachTransform(const Ref<Interactor>& interactor);

    /// Can also be called while the thing is held.
    void SetMovementType(MovementType type);

    /// Prevents the throw after a `Drop` in this frame.
    void CancelThrow() { m_detachRequestedAt.reset(); }

protected:
    /// Throws the thing. Called in the late phase after a drop, unless the thing has been taken again.
    virtual void Detach();

    virtual void SetupRigidbodyGrab(Body& body);
    virtual void SetupRigidbodyDrop(Body& body);

    /// Moves the target pose towards the pose that the thing has in the interactor's hand.
    virtual void UpdateTarget(const Ref<Interactor>& interactor, float timeDelta);
    glm::vec3 GetWorldAttachPosition(const Ref<Interactor>& interactor) const;
    glm::quat GetWorldAttachRotation(const Ref<Interactor>& interactor) const;

    /// Moves the thing to the target pose at once, except for position or rotation that is not tracked.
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

    /// Returns the thing's position, or its centre of mass in legacy mode.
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

    // The thing's pose relative to its attach transform.
    glm::vec3 m_InteractorLocalPosition{0};
    glm::quat m_InteractorLocalRotation{1, 0, 0, 0};

    MovementType m_CurrentMovementType = MovementType::Instantaneous;
    float m_CurrentAttachEaseTime = 0;
    ThrowRecord m_throw;
    std::optional<std::int64_t> m_detachRequestedAt;  // the number of the frame in which the thing was dropped
    Ref<Transform> m_OriginalSceneParent;

    // The settings of the body before the thing was taken; they count from `Grab` to `Drop`.
    bool m_isGrabbed = false;
    bool m_WasKinematic = false;
    bool m_UsedGravity = false;
    float m_OldDrag = 0;
    float m_OldAngularDrag = 0;
};

}  // namespace Host
