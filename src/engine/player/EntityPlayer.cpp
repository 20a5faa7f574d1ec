/*
 * Keeps the camera pivot, the tracking space and the pivots for hands and panels in step with the
 * player's body. Eye height, crouch, scale and temporary turns are set on the camera pivot first
 * and carried over to the tracking space, which holds the head. Every frame the crouch is updated
 * before the tracked pivots. Turns and changes of the eye go through UpdatePlayareaTransform,
 * which keeps the head over the same spot.
 */
#include "engine/player/EntityPlayer.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <algorithm>

namespace Fennic::Velin {

using Platform::VRPlatformManager;

// ---- Life ----

void EntityPlayer::OnEntityAwake() {
    // UpdateTrackedPivot writes to the standpoint, so it must exist before the first update.
    m_standpoint = Host::SceneObject::Create("Standpoint", Place())->Place();
    // This entity adds the eye height itself, so the device must measure from the eyes and not from the floor.
    VRPlatformManager::Platform()->SetTrackingOrigin(Platform::VRDefine::TrackingOriginMode::Seated);
    UpdateCameraPivot();
    Appear();
    OnResetAsObservable()
        .Subscribe([this] {
            Appear();
            RevertRotationCameraPivot(true);
        })
        .AddTo(this);
    VRPlatformManager::Instance()->PositionRecenteredObservable().Subscribe([this] { OnRecentered(); }).AddTo(this);
    Host::FrameLoop::Running().AddAfter(Host::FrameSlot::Constraints, [this] { RideAlong(); }).AddTo(this);
}

void EntityPlayer::OnEntityLateInitialize() {
    VelinManager::Events()
        ->GameEndedAsObservable()
        .Subscribe([this, scale = Place()->LocalScale()] { LeaveGame(scale); })
        .AddTo(this);
}

/// Takes back what the story may have done to the player. Other entities end with their scenes.
void EntityPlayer::LeaveGame(const glm::vec3& ownScale) {
    Detach(true);
    Place()->SetLocalScale(ownScale);
    Appear();
}

void EntityPlayer::Appear() {
    SetIsShowRequested(true);
    m_enableGroundCheck = true;
    Spawn();
}

void EntityPlayer::OnEntityUpdate() {
    if (VRPlatformManager::HasInstance()) {
        UpdateViewCrouch();
        UpdatePlayareaTransformAsContinuousMovement();
    }
}

// An index that matches no case yields the player's own place.
Host::Ref<Host::Transform> EntityPlayer::InternalGetPivotTransform(int index) const {
    switch (static_cast<PivotType>(index)) {
        case PivotType::Head:
            return &TrackingSpace::Head();
        case PivotType::RightHand:
            return m_pivotHandRight;
        case PivotType::LeftHand:
            return m_pivotHandLeft;
        case PivotType::UIHead:
            return m_pivotUIFront;
        case PivotType::UIRightHand:
            return m_pivotUIHandRight;
        case PivotType::UILeftHand:
            return m_pivotUIHandLeft;
    }
    return Place();
}

// ---- The eye ----

glm::vec3 EntityPlayer::PlayerLossyScale() const {
    return m_playerScale * Place()->WorldScale();
}

glm::vec3 EntityPlayer::GetHeadLocalOffset() const {
    // Measured in the units of the tracking space, so DeepestViewCrouch multiplies it by the
    // player's scale.
    return TrackingSpace::Root().PointToLocal(TrackingSpace::Head().Position());
}

void EntityPlayer::SetEyePosition(float height, float scale) {
    // Only the height changes here; SetEyeScale then applies it together with the scale.
    m_eyeOffset.y = height;
    SetEyeScale(scale);
}

void EntityPlayer::SetEyePositionOffset(const glm::vec3& offset) {
    m_eyeOffset = offset;
    // Passing the present rotation back in changes position and scale but does not turn the view.
    UpdatePlayareaTransform(TrackingSpace::Root().Rotation());
}

void EntityPlayer::SetEyeScale(float scale) {
    m_playerScale = scale;
    UpdatePlayareaTransform(TrackingSpace::Root().Rotation());
}

// Behind a fade his eye moves at once, so that he does not see the rest of its way as the picture comes back.
void EntityPlayer::UpdateViewCrouch() {
    const auto locomotion = LocomotionController::Find();
    const bool isDowned = locomotion && locomotion->IsViewDownedForCrouch();
    const bool isHidden = VelinManager::IsExistAndInitialized() && VelinManager::Screen()->IsCovered();
    // The limit is taken anew each frame and the limited value is stored. Somebody who bends down
    // while the view is crouched is therefore raised again as far as needed.
    const float crouch =
        std::min(PlayerMath::Ramp(m_lerpValueCrouch, isDowned, isHidden ? 0 : m_easeTimeCrouch), DeepestViewCrouch());
    if (std::exchange(m_lerpValueCrouch, crouch) != crouch) {
        UpdateCameraPivot();
        MoveVerticalToCameraPivot();
    }
}

/// Returns how far the view may go down, from 0 to 1. The eye of somebody who crawls as well would end in the ground.
float EntityPlayer::DeepestViewCrouch() const {
    constexpr float LowestEye = 0.2f;  // metres above the ground
    const float eye = m_eyeOffset.y + GetHeadLocalOffset().y * m_playerScale;
    // With an eye offset of 1.5, a multiplier of 0.5 and a scale of 1, a full crouch lowers the
    // eye by 0.75. If he bends down by 0.8, his eye is at 0.7 and may sink 0.5 more, which gives
    // 0.67 of the crouch and leaves the eye at 0.2.
    return PlayerMath::RateIn(0, m_eyeOffset.y * (1 - m_crouchHeightMultiply), eye - LowestEye);
}

void EntityPlayer::UpdateCameraPivot() {
    // An offset of 1.5 and a multiplier of 0.5 give 1.125 at half a crouch. The rotation is not
    // touched, so a temporary turn survives.
    const float height = m_eyeOffset.y * Host::Lerp(1.0f, m_crouchHeightMultiply, m_lerpValueCrouch);
    m_cameraPivot->SetLocalPosition({m_eyeOffset.x, height, m_eyeOffset.z});
    m_cameraPivot->SetLocalScale(glm::vec3(m_playerScale));
}

// ---- The view against the body ----

void EntityPlayer::SetTemporaryCameraPivot(const glm::quat& rotation, bool isUpdate) {
    m_cameraPivot->SetLocalRotation(Host::Normalised(rotation));
    // Without the update only the pivot turns; the tracking space keeps its rotation until a call
    // passes the new one on.
    if (isUpdate) {
        UpdatePlayareaTransform(m_cameraPivot->Rotation());
    }
}

void EntityPlayer::RotateTemporaryCameraPivot(const glm::quat& rotation, bool isUpdate) {
    // The new turn is multiplied from the left, so it acts about the axes of the pivot's parent,
    // and repeated calls add up.
    SetTemporaryCameraPivot(Host::Normalised(rotation) * m_cameraPivot->LocalRotation(), isUpdate);
}

void EntityPlayer::RotateTemporaryCameraPivotY(float degrees, bool isUpdate) {
    RotateTemporaryCameraPivot(Host::AxisRotation(degrees, Host::Axis::Up), isUpdate);
}

void EntityPlayer::RevertRotationCameraPivot(bool isUpdate) {
    SetTemporaryCameraPivot(Host::NoRotation, isUpdate);
}

void EntityPlayer::SetTemporaryCameraPivotForCentering(bool isUpdate) {
    const glm::quat head = PlayerMath::WithoutPitch(VRPlatformManager::Instance()->HeadLocalPose().rotation);
    // Turns the pivot against the head: a head yaw of 30 degrees gives a pivot yaw of -30, and the
    // two cancel out. Pitch is taken out before, so that looking up or down does not disturb the
    // yaw.
    SetTemporaryCameraPivot(Host::AxisRotation(-Host::EulerAngles(head).y, Host::Axis::Up), isUpdate);
}

// ---- The tracking space and the pivots ----

void EntityPlayer::OnRecentered() {
    // The temporary turn must go before the pose is copied to the tracking space. Unlike
    // UpdatePlayareaTransform, this does not hold the head in place, because recentring gives it a
    // new origin.
    m_cameraPivot->SetLocalRotation(Host::NoRotation);
    UpdateCameraPivot();
    TrackingSpace::Root().SetPose(m_cameraPivot->GetPose());
    UpdatePlayareaTransformAsContinuousMovement();
}

void EntityPlayer::UpdatePlayareaTransform(const glm::quat& rotation) {
    Host::Transform& space = TrackingSpace::Root();
    // Read before the space changes, since turning or scaling the space carries the head along. If
    // a turn moves the head from x 0.3 to -0.3, the space is shifted by 0.6 and the head is back
    // over its spot. The height is left to MoveVerticalToCameraPivot.
    const glm::vec3 head = TrackingSpace::Head().Position();
    UpdateCameraPivot();
    space.SetRotation(rotation);
    space.SetLocalScale(m_cameraPivot->WorldScale());
    space.SetPosition(space.Position() + PlayerMath::Flat(head - TrackingSpace::Head().Position()));
    MoveVerticalToCameraPivot();
    UpdatePlayareaTransformAsContinuousMovement();
}

void EntityPlayer::UpdatePlayareaTransformAsContinuousMovement() {
    UpdateCameraPivot();
    VRPlatformManager& hub = *VRPlatformManager::Instance();
    // The head's own movement already counts once, so only the excess is added: at a scale of 1.5,
    // a head position of 0.2 gets an offset of 0.1, and at 1 none.
    hub.SetOffset(hub.HeadLocalPose().position * (m_cameraOffsetScale - 1.0f));
    TrackingSpace::Root().SetLocalScale(m_cameraPivot->WorldScale());
    UpdateTrackedPivot();
}

void EntityPlayer::UpdateTrackedPivot() {
    constexpr float HandAtEyeDistance = 0.05f;  // without a headset the hand is there, and the way has no direction
    const Host::Transform& head = TrackingSpace::Head();
    const glm::vec3 eye = head.Position();
    // The standpoint lies below the eye at the height of the body, and takes only the heading of
    // the head.
    m_standpoint->SetPose(
        {{eye.x, Place()->Position().y, eye.z}, PlayerMath::Heading(PlayerMath::WithoutPitch(head.Rotation()))});
    const auto trailHand = [&](Host::Transform& pivot, const Host::Transform& hand) {
        const glm::vec3 goal = TrailingGoal(pivot, hand);
        const bool isAtEye = glm::distance(hand.Position(), eye) < HandAtEyeDistance;
        Trail(pivot, goal, isAtEye ? head.Forward() : goal - eye);
    };
    // The plain hand pivots take the tracked pose at once, while the three UI pivots trail behind
    // their sources.
    m_pivotHandLeft->SetPose(TrackingSpace::LeftHand().GetPose());
    m_pivotHandRight->SetPose(TrackingSpace::RightHand().GetPose());
    Trail(*m_pivotUIFront, TrailingGoal(*m_pivotUIFront, head), head.Forward());
    trailHand(*m_pivotUIHandLeft, TrackingSpace::LeftHand());
    trailHand(*m_pivotUIHandRight, TrackingSpace::RightHand());
}

// Near its source a pivot aims short of it, so that a trembling hand does not shake a panel.
glm::vec3 EntityPlayer::TrailingGoal(const Host::Transform& pivot, const Host::Transform& source) const {
    const float distance = glm::distance(pivot.Position(), source.Position());
    // With a base weight of 0.2 and a control distance of 0.5, a source 0.25 away gives a pull of
    // 0.6. From 0.5 on, the goal is the source itself.
    const float pull = Host::Lerp(m_baseWeight, 1.0f, PlayerMath::RateIn(0, m_controlDistance, distance));
    return Host::Lerp(pivot.Position(), source.Position(), pull);
}

void EntityPlayer::Trail(Host::Transform& pivot, const glm::vec3& goal, const glm::vec3& facing) const {
    // Scaled by the frame time, so that the speed depends little on the frame rate: a weight of 5
    // and a frame time of 0.02 cover a tenth of the remaining way.
    const float share = m_uiHandpivotWeight * Host::Clock::FrameTime();
    // The direction is flattened first, so a panel stays upright when the head or hand tilts.
    const glm::quat upright = Host::LookRotation(PlayerMath::Flat(facing), Place()->Up());
    pivot.SetPose({Host::Lerp(pivot.Position(), goal, share), Host::Nlerp(pivot.Rotation(), upright, share)});
}

}  // namespace Fennic::Velin
