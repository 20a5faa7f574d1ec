// The player as an entity: his body in the scene, his eye above it, and pivots that follow his head and hands. The
// object controller makes him from the hub's template, and he outlives all scenes.
//
//     const auto player = VelinManager::Objects()->Player();
//     player->MoveToTransform(m_spawn, EntityPlayer::WarpMode::ForceWarp);
//     player->MoveToGround();
//
// His own transform, the root, is at his feet. The tracking space belongs to the platform and is no child of his:
// whenever he is moved, turned or scaled, he moves it so that the real head ends up at his eye.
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
    /// The indices of `GetPivotTransform`. Any other gives the root.
    HOST_INNER_ENUM(PivotType, Head, RightHand, LeftHand, UIHead, UIRightHand, UILeftHand)

    TransformRef MyTransform() const override { return Place(); }
    const Host::Ref<CharacterMovement>& CharaMove() const { return m_charaMove; }

    // ---- Pivots ----

    /// The eye: a child of the root, with the rotation of the tracking space and the player's scale.
    TransformRef CameraPivotTransform() const override { return m_cameraPivot; }

    /// These are exactly where the hands are.
    const TransformRef& PivotHandRight() const { return m_pivotHandRight; }
    const TransformRef& PivotHandLeft() const { return m_pivotHandLeft; }

    /// These trail head and hands and stay upright, for panels. Those of the hands face away from the head.
    const TransformRef& PivotUIFront() const { return m_pivotUIFront; }
    const TransformRef& PivotUIHandRight() const { return m_pivotUIHandRight; }
    const TransformRef& PivotUIHandLeft() const { return m_pivotUIHandLeft; }

    // ---- The eye. A change puts the origin of the tracking space back at the eye ----

    /// Where the standing player's eye is, in the root's space.
    const glm::vec3& EyeOffset() const { return m_eyeOffset; }
    void SetEyePositionOffset(const glm::vec3& offset);

    /// How large the player feels: at 0.5 the world seems twice as large. It does not lower the eye.
    float PlayerScale() const { return m_playerScale; }
    glm::vec3 PlayerLossyScale() const;
    void SetEyeScale(float scale);

    void SetEyePosition(float height, float scale);

    /// Returns the head's position in the tracking space.
    glm::vec3 GetHeadLocalOffset() const;

    // ---- The view, turned against the body until a reset or recentring. With `isUpdate` that shows at once ----

    void SetTemporaryCameraPivot(const glm::quat& rotation, bool isUpdate);
    void RotateTemporaryCameraPivot(const glm::quat& rotation, bool isUpdate);
    void RotateTemporaryCameraPivotY(float degrees, bool isUpdate);
    void RevertRotationCameraPivot(bool isUpdate);

    /// Makes the direction in which the player looks now the root's forward.
    void SetTemporaryCameraPivotForCentering(bool isUpdate);

    // ---- Events ----

    /// After each warp, each `ForceMove` with a rotation, and each turn of the body to the head. Ends at disposal.
    Host::Observable<Host::Unit> PlayerTransformChangedAsObservable() const { return m_subjectPlayerTransformChanged; }

    /// At the end of each warp, when he has his new scale too.
    Host::Observable<Host::Unit> PlayerTransformInitializedAsObservable() const {
        return m_subjectPlayerTransformInitialized;
    }

    // ==== Moving and turning: EntityPlayerMovement.cpp ====

    /// Warps. The form without a mode is a `TeleportMove`.
    void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation, WarpMode mode) override;
    void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation) override;
    void MoveToTransform(const TransformRef& transform, WarpMode mode) override;
    using BaseEntity::MoveToTransform;

    /// Ends with `MoveToGround`. An instant move is a `ForceWarp` that also makes him stand up; during an eased one he
    /// cannot move by himself.
    Host::Task<> MoveToAsync(ParamEntityTarget target, ParamCoodinate coord, std::optional<ParamEntityEasing> ease = {},
                             ObjectAttachModeType attachMode = ObjectAttachModeType::Keep, bool isDither = false,
                             Host::Ref<SequenceProcessor> processor = {}, Host::CancellationToken token = {}) override;

    /// Puts body and head there, through everything. The view keeps its direction or takes the rotation's heading; the
    /// root does not turn.
    void ForceMove(const glm::vec3& position);
    void ForceMove(const glm::vec3& position, const glm::quat& rotation);

    /// Puts his feet on the highest ground within `m_groundCheckDistance` above or below them.
    void MoveToGround() override;

    /// Off, `MoveToGround` does nothing. A reset switches it on.
    bool EnableGroundCheck() const { return m_enableGroundCheck; }
    void SetEnableGroundCheck(bool isEnabled) { m_enableGroundCheck = isEnabled; }

    /// These turn the view about the head, and leave the root alone: to the right by so many degrees, to a rotation's
    /// heading, and to the heading of a rotation times the eye's local one.
    void RotateAngle(float angle);
    void SetRotation(const glm::quat& rotation);
    void Rotate(const glm::quat& rotation);

    /// Turns the root to where the head looks, and leaves the view alone. Does nothing while he looks straight down.
    void RotateFixEntityPlayerToHead();

    /// These bring the tracking space to the body: so that the head is over the eye, so that its origin is at an
    /// offset from the eye in the world, and in height alone.
    void MoveToCameraPivot();
    void MoveToCameraPivot(const glm::vec3& headToRootOffset);
    void MoveVerticalToCameraPivot();

protected:
    bool TargetFlagObjectActiveOverride() const override { return true; }
    void OnEntityAwake() override;
    void OnEntityUpdate() override;
    void OnEntityDispose() override { m_subjectPlayerTransformChanged.Complete(); }
    TransformRef InternalGetPivotTransform(int index) const override;
    void InternalApplyCoodinate(const ParamCoodinate& coord, const TransformRef& pivot) override;
    Host::Sequence InternalCreateMoveTweenSequence(const ParamCoodinate& coord, const TransformRef& pivot,
                                                   const ParamEntityEasing& ease) override;

private:
    void Appear();
    void UpdateViewCrouch();

    /// Brings eye, scale and pivots up to date, and leaves the tracking space where it stands.
    void UpdatePlayareaTransformAsContinuousMovement();

    /// The same, with the origin of the tracking space put at the eye.
    void UpdatePlayareaTransform();

    void UpdateCameraPivot();
    void UpdateTrackedPivot();
    glm::vec3 TrailingGoal(const Host::Transform& pivot, const Host::Transform& source) const;
    void Trail(Host::Transform& pivot, const glm::vec3& goal, const glm::vec3& facing) const;

    void WarpPlayerImplement(const Host::ScaledPose& goal, WarpMode mode);
    void ForceMoveInternal(const glm::vec3& position);

    Host::Ref<CharacterMovement> m_charaMove;
    TransformRef m_cameraPivot;
    glm::vec3 m_eyeOffset{0};
    float m_playerScale = 1;
    glm::vec3 m_cameraOffsetScale{1};     // exaggerates the real head's movement along each axis
    float m_crouchHeightMultiply = 0.8f;  // the crouched eye's share of the standing eye's height
    float m_easeTimeCrouch = 0.5f;        // seconds from standing to crouched

    TransformRef m_pivotHandRight;
    TransformRef m_pivotHandLeft;
    TransformRef m_pivotUIFront;
    TransformRef m_pivotUIHandRight;
    TransformRef m_pivotUIHandLeft;
    float m_uiHandpivotWeight = 10;  // how fast the trailing pivots follow, per second
    float m_controlDistance = 0.1f;  // within these metres of their source they are pulled more gently,
    float m_baseWeight = 0.5f;       // down to this share of the pull

    float m_groundCheckDistance = 0.3f;
    Host::LayerMask m_groundCheckLayerMask;

    float m_lerpValueCrouch = 0;  // from 0, standing, to 1, crouched
    bool m_enableGroundCheck = true;
    Host::Subject<Host::Unit> m_subjectPlayerTransformChanged;
    Host::Subject<Host::Unit> m_subjectPlayerTransformInitialized;
};

}  // namespace Fennic::Velin
