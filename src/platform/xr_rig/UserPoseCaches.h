// Read the poses of the player's head and hands from the rig, once a frame, for all who ask. A rig carries the one that
// suits the way in which its objects hang together.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "platform/xr_rig/ExecutionOrder.h"
#include "platform/xr_rig/IUserPose.h"

namespace Fennic::Platform {

/// What the three have in common. They refuse a rig that does not suit them when they are created.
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

/// For three objects below one parent.
class TransformLocalUserPoseCache final : public BaseUserPoseCache {
    HOST_TYPE(TransformLocalUserPoseCache, BaseUserPoseCache, HOST_ORDER(ExecutionOrder::PoseCache))

protected:
    void OnCreated() override;
    void OnFrame() override;
};

/// For hands that hang below an offset, which is a neighbour of the head.
class TransformHandOffsetLocalUserPoseCache final : public BaseUserPoseCache {
    HOST_TYPE(TransformHandOffsetLocalUserPoseCache, BaseUserPoseCache, HOST_ORDER(ExecutionOrder::PoseCache))

protected:
    void OnCreated() override;
    void OnFrame() override;
};

/// For objects anywhere. Positions are counted from `_poseParent` along the axes of the world, rotations from its own.
class TransformUserPoseCache final : public BaseUserPoseCache {
    HOST_TYPE(TransformUserPoseCache, BaseUserPoseCache, HOST_FIELD(_poseParent), HOST_ORDER(ExecutionOrder::PoseCache))

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Host::Ref<Host::Transform> _poseParent;
};

}  // namespace Fennic::Platform
