// The player as an entity: his body in the scene, the eye above it, and pivots that follow the head and the hands. The
// object controller creates him from the hub's template, and he outlives all scenes.
//
//     const auto player = VelinManager::Objects()->Player();
//     player->MoveToTransform(m_spawn, EntityPlayer::WarpMode::ForceWarp);
//     player->MoveToGround();
//
// Begin here to read about the player. `locomotion/` turns the sticks into movement, `teleport/` holds what he can
// teleport onto, `avatar/` is his visible body, and `interaction/` and `examine/` let him click on things in the story.
//
// Two transforms say where he is, and they are apart whenever he steps aside in his real room without walking:
//
// | transform      | where                                                                                    |
// |----------------|------------------------------------------------------------------------------------------|
// | `Standpoint()` | The place below his real head. Ask this for his position and for where he looks.         |
// | `Place()`      | The root of his body, where the scene has put him. It only follows his head where he may |
// |                | walk, and walls stop it. Its forward axis is what he faces after recentring.             |
//
// The tracking space belongs to the platform and is not a child of the root. Whenever the player is moved or turned,
// this class moves the tracking space, and with it his head.
#pragma once

#include "engine/core/contracts/IEntityPlayer.h"
#include "engine/entities/BaseEntity.h"
#include "host/objects/Layers.h"

namespace Fennic::Velin {

class CharacterMovement;

class EntityPlayer final : public BaseEntity, public IEntityPlayer {
    HOST_TYPE(EntityPlayer, BaseEntity, HOST_FIELD(m_charaMove), HOST_FIELD(m_cameraPivot), HOST_FIELD(m_eyeOffset),
              HOST_FIELD(m_playerScale), HOST_FIELD(m_cameraOffsetScale), HOST_FIELD(m_crouchHeightMultiply),
              HOST_FIELD(m_easeTimeCrouch), HOST_FIELD(m_pivotHandRight), HOST_FIELD(m_pivotHandLeft),
              HOST_FIELD(m_pivotUIFront), HOST_FIELD(m_pivotUIHandRight), HOST_FIELD(m_pivotUIHandLeft),
              HOST_FIELD(m_uiHandpivotWeight), HOST_FIELD(m_groundCheckDistance), HOST_FIELD(m_groundCheckLayerMask),
              HOST_FIELD(m_controlDistance), HOST_FIELD(m_baseWeight), HOST_OPERATION(SetEnableGroundCheck),
              HOST_OPERATION(MoveToGround), HOST_OPERATION(RotateAngle), HOST_OPERATION(RotateFixEntityPlayerToHead),
              HOST_OPERATION(RevertRotationCameraPivot), HOST_OPERATION(SetTemporaryCameraPivotForCentering),
              HOST_OPERATION(SetEyePositionOffset), HOST_OPERATION(SetEyeScale), HOST_ORDER(-9))

    using TransformRef = Host::Ref<Host::Transform>;

public:
    /// The indices that `GetPivotTransform` takes. `Head` is the player's real head. For any other index it returns the
    /// root.
    HOST_INNER_ENUM(PivotType, Head, RightHand, LeftHand, UIHead, UIRightHand, UILeftHand)

    TransformRef MyTransform() const override { return Place(); }

    /// Where the player is: on the floor below his head, upright, facing where he looks.
    TransformRef Standpoint() const override { return m_standpoint; }

    const Host::Ref<CharacterMovement>& CharaMove() const { return m_charaMove; }

    // ---- Pivots ----

    /// The eye of the player's body, to which warps bring his head: a child of the root, with the rotation of the
    /// tracking space and the player's scale.
    TransformRef CameraPivotTransform() const override { return m_cameraPivot; }

    /// The pivots at the exact pose of each tracked hand.
    const TransformRef& PivotHandRight() const { return m_pivotHandRight; }
    const TransformRef& PivotHandLeft() const { return m_pivotHandLeft; }

    /// Upright pivots for UI panels. They follow the head and the hands smoothly; those of the hands face away from the
    /// head.
    const TransformRef& PivotUIFront() const { return m_pivotUIFront; }
    const TransformRef& PivotUIHandRight() const { return m_pivotUIHandRight; }
    const TransformRef& PivotUIHandLeft() const { return m_pivotUIHandLeft; }

    // ---- The eye. The setters change the height of the player's head, but not where it is above the floor ----

    /// The position of the standing player's eye, in the root's space.
    const glm::vec3& EyeOffset() const { return m_eyeOffset; }
    void SetEyePositionOffset(const glm::vec3& offset);

    /// The scale of the player's view: at 0.5 the world seems twice as large. It does not change the height of the eye.
    float PlayerScale() const { return m_playerScale; }
    glm::vec3 PlayerLossyScale() const;
    void SetEyeScale(float scale);

    void SetEyePosition(float height, float scale);

    /// Returns the head's position in the tracking space.
    glm::vec3 GetHeadLocalOffset() const;

    // ---- The view's rotation relative to the body, until a reset or recentring. `isUpdate` applies it at once, and
    // turns the view about the head ----

    void SetTemporaryCameraPivot(const glm::quat& rotation, bool isUpdate);
    void RotateTemporaryCameraPivot(const glm::quat& rotation, bool isUpdate);
    void RotateTemporaryCameraPivotY(float degrees, bool isUpdate);
    void RevertRotationCameraPivot(bool isUpdate);

    /// Turns the view so that the direction in which the player looks now becomes the root's forward.
    void SetTemporaryCameraPivotForCentering(bool isUpdate);

    // ---- Events ----

    /// Fires after each warp, each `ForceMove` with a rotation, and each `RotateFixEntityPlayerToHead`. Completes when
    /// the player is disposed.
    Host::Observable<Host::Unit> PlayerTransformChangedAsObservable() const { return m_subjectPlayerTransformChanged; }

    /// Fires at the end of each warp, once the new scale is set too.
    Host::Observable<Host::Unit> PlayerTransformInitializedAsObservable() const {
        return m_subjectPlayerTransformInitialized;
    }

    // ==== Moving and turning: EntityPlayerMovement.cpp ====

    /// Warp the player. Without a mode, `WarpMode::TeleportMove` is used.
    void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation, WarpMode mode) override;
    void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation) override;
    void MoveToTransform(const TransformRef& transform, WarpMode mode) override;
    using BaseEntity::MoveToTransform;

    // `MoveToAsync` puts the player on the ground at its end. After an instant move he stands, and looks along the
    // target's heading. An eased move turns and moves his view by as much as his body; meanwhile he cannot walk.

    /// Moves body and head to `position` without any collision. The view keeps its direction, or turns to the heading
    /// of `rotation`. The root does not turn.
    void ForceMove(const glm::vec3& position);
    void ForceMove(const glm::vec3& position, const glm::quat& rotation);

    /// Puts the player's feet on the highest ground within `m_groundCheckDistance` above or below them.
    void MoveToGround() override;

    /// Whether `MoveToGround` does anything. A reset switches it back on.
    bool EnableGroundCheck() const { return m_enableGroundCheck; }
    void SetEnableGroundCheck(bool isEnabled) { m_enableGroundCheck = isEnabled; }

    /// Turns the view about the head by `angle` degrees to the right. The root does not turn.
    void RotateAngle(float angle);

    /// Turns the view about the head to the heading of `rotation`. The root does not turn.
    void SetRotation(const glm::quat& rotation);

    /// Like `SetRotation`, with `rotation` times the eye's local rotation.
    void Rotate(const glm::quat& rotation);

    /// Turns the root to where the head looks. The view does not turn. Does nothing while the head looks straight down.
    void RotateFixEntityPlayerToHead();

    /// Moves the tracking space so that the real head is directly above or below the eye.
    void MoveToCameraPivot();

    /// Moves the origin of the tracking space to the eye plus `headToRootOffset`, in world space.
    void MoveToCameraPivot(const glm::vec3& headToRootOffset);

    /// Moves the view back to the body if the head is more than `distance` metres from it along the floor. A short fade
    /// hides the jump.
    void BringHeadBack(float distance = 0);

    /// Moves the origin of the tracking space to the height of the eye.
    void MoveVerticalToCameraPivot();

protected:
    bool TargetFlagObjectActiveOverride() const override { return true; }
    void OnEntityAwake() override;
    void OnEntityLateInitialize() override;
    void OnEntityUpdate() override;
    void OnEntityMoved() override { MoveToGround(); }
    void OnEntityDispose() override { m_subjectPlayerTransformChanged.Complete(); }
    TransformRef InternalGetPivotTransform(int index) const override;
    void InternalApplyCoodinate(const ParamCoodinate& coord, const TransformRef& pivot) override;
    Host::Sequence InternalCreateMoveTweenSequence(const ParamCoodinate& coord, const TransformRef& pivot,
                                                   const ParamEntityEasing& ease) override;

private:
    void Appear();
    void LeaveGame(const glm::vec3& ownScale);
    void UpdateViewCrouch();
    float DeepestViewCrouch() const;

    /// Updates the eye, the scale and the pivots. The tracking space stays where it is.
    void UpdatePlayareaTransformAsContinuousMovement();

    /// Gives the tracking space this rotation and the height of the eye, and updates the eye, the scale and the pivots.
    /// The head stays above the same point of the floor.
    void UpdatePlayareaTransform(const glm::quat& rotation);

    /// Moves the origin of the tracking space to the eye, facing as the body does. The headset has made the head's pose
    /// the new origin, but its transform still has the old pose until the next frame.
    void OnRecentered();

    void UpdateCameraPivot();
    void UpdateTrackedPivot();
    glm::vec3 TrailingGoal(const Host::Transform& pivot, const Host::Transform& source) const;
    void Trail(Host::Transform& pivot, const glm::vec3& goal, const glm::vec3& facing) const;

    /// Warps the player. Without a mode, his view keeps its direction.
    void WarpPlayerImplement(const Host::ScaledPose& goal, std::optional<WarpMode> mode);
    void ForceMoveInternal(const glm::vec3& position);

    /// Moves and turns the tracking space by as much as something has moved from `before` to `after`.
    void TakeViewAlong(const Host::Pose& before, const Host::Pose& after);

    /// Takes the view along with whatever the player is attached to.
    void RideAlong();

    Host::Ref<CharacterMovement> m_charaMove;
    TransformRef m_standpoint;
    TransformRef m_cameraPivot;
    glm::vec3 m_eyeOffset{0};
    float m_playerScale = 1;
    glm::vec3 m_cameraOffsetScale{1};     // scales the real head's movement along each axis
    float m_crouchHeightMultiply = 0.8f;  // height of the crouched eye, as a factor of the standing height
    float m_easeTimeCrouch = 0.5f;        // seconds that the eye takes to go down or up, unless a fade hides it

    TransformRef m_pivotHandRight;
    TransformRef m_pivotHandLeft;
    TransformRef m_pivotUIFront;
    TransformRef m_pivotUIHandRight;
    TransformRef m_pivotUIHandLeft;
    float m_uiHandpivotWeight = 10;  // how fast the UI pivots follow, per second
    float m_controlDistance = 0.1f;  // metres from head or hand within which they follow more slowly,
    float m_baseWeight = 0.5f;       // down to this factor at distance 0

    float m_groundCheckDistance = 0.3f;
    Host::LayerMask m_groundCheckLayerMask;

    float m_lerpValueCrouch = 0;  // from 0, standing, to 1, crouched
    bool m_enableGroundCheck = true;
    int m_easedMoves = 0;                   // under way: one can turn him while another changes his position
    std::optional<Host::Pose> m_easedFrom;  // during eased moves: where the body was at the last step
    TransformRef m_carrier;                 // what the player was attached to at the end of the last frame,
    Host::Pose m_carrierPose;               // and where that was
    std::uint32_t m_carrierVersion = 0;
    Host::Subject<Host::Unit> m_subjectPlayerTransformChanged;
    Host::Subject<Host::Unit> m_subjectPlayerTransformInitialized;
};

}  // namespace Fennic::Velin
