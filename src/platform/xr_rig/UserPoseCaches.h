// Components that read the poses of the player's head and hands from the rig, once per frame. Each suits another
// hierarchy of the rig's objects, so a rig needs only one of them.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "platform/xr_rig/ExecutionOrder.h"
#include "platform/xr_rig/IUserPose.h"

namespace Fennic::Platform {

/// The common base of the three components. Each throws an exception at its creation if the rig's hierarchy does not
/// fit.
class BaseUserPoseCache : public Host::Component, public IUserPose {
    HOST_TYPE(BaseUserPoseCache, Host::Component, HOST_FIELD(_head), HOST_FIELD(_leftHandGrip),
              HOST_FIELD(_rightHandGrip), HOST_ORDER(ExecutionOrder::PoseCache))

public:
    PosRot Head() const override { return m_headPose; }
    PosRot LeftHandGrip() const override { return m_leftHandGripPose; }
    PosRot RightHandGrip() const override { return m_rightHandGripPose; }

protected:
    Host::Ref<Host::Transform> _head;
    Host::Ref<Host::Transform> _leftHandGrip;
    Host::Ref<Host::Transform> _rightHandGrip;

    PosRot m_headPose;
    PosRot m_leftHandGripPose;
    PosRot m_rightHandGripPose;
};

/// For a rig in which head and hands have the same parent.
class TransformLocalUserPoseCache final : public BaseUserPoseCache {
    HOST_TYPE(TransformLocalUserPoseCache, BaseUserPoseCache, HOST_ORDER(ExecutionOrder::PoseCache))

protected:
    void OnCreated() override;
    void OnFrame() override;
};

/// For a rig in which each hand is the child of an offset object, and the offsets have the same parent as the head.
class TransformHandOffsetLocalUserPoseCache final : public BaseUserPoseCache {
    HOST_TYPE(TransformHandOffsetLocalUserPoseCache, BaseUserPoseCache, HOST_ORDER(ExecutionOrder::PoseCache))

protected:
    void OnCreated() override;
    void OnFrame() override;
};

/// For a rig with any hierarchy. Positions are relative to `_poseParent`, but along the axes of the world. Rotations
/// are relative to its rotation.
class TransformUserPoseCache final : public BaseUserPoseCache {
    HOST_TYPE(TransformUserPoseCache, BaseUserPoseCache, HOST_FIELD(_poseParent), HOST_ORDER(ExecutionOrder::PoseCache))

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Host::Ref<Host::Transform> _poseParent;
};

}  // namespace Fennic::Platform
