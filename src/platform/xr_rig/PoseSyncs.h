// Components that move objects to the poses of the player's head and hands. They run in each frame before ordinary
// components.
#pragma once

#include "host/objects/Component.h"
#include "platform/xr_rig/ExecutionOrder.h"
#include "platform/xr_rig/ILocomotionSpace.h"
#include "platform/xr_rig/IUserPose.h"

#include <vector>

namespace Fennic::Platform {

/// Sets the local poses of three objects to those of head and hands.
class TransformLocalUserPoseSync final : public Host::Component {
    HOST_TYPE(TransformLocalUserPoseSync, Host::Component, HOST_INJECT(m_reference), HOST_FIELD(_head),
              HOST_FIELD(_leftHandGrip), HOST_FIELD(_rightHandGrip), HOST_ORDER(ExecutionOrder::PoseSync))

protected:
    void OnFrame() override;

private:
    Host::Ref<IUserPose> m_reference;
    Host::Ref<Host::Transform> _head;
    Host::Ref<Host::Transform> _leftHandGrip;
    Host::Ref<Host::Transform> _rightHandGrip;
};

/// Sets the local poses of any number of objects to those of head and hands.
class TransformLocalUserPoseAnySync final : public Host::Component {
    HOST_TYPE(TransformLocalUserPoseAnySync, Host::Component, HOST_INJECT(m_reference), HOST_FIELD(_head),
              HOST_FIELD(_leftHandGrip), HOST_FIELD(_rightHandGrip), HOST_ORDER(ExecutionOrder::PoseSync))

protected:
    void OnFrame() override;

private:
    Host::Ref<IUserPose> m_reference;
    std::vector<Host::Ref<Host::Transform>> _head;
    std::vector<Host::Ref<Host::Transform>> _leftHandGrip;
    std::vector<Host::Ref<Host::Transform>> _rightHandGrip;
};

/// Moves two objects to the root and offset of the player's locomotion space. Does nothing without a rig.
class TransformLocomotionSpaceSync final : public Host::Component {
    HOST_TYPE(TransformLocomotionSpaceSync, Host::Component, HOST_INJECT(m_reference), HOST_FIELD(_root),
              HOST_FIELD(_offset), HOST_ORDER(ExecutionOrder::LocomotionSync))

protected:
    void OnFrame() override;

private:
    Host::Ref<ILocomotionSpace> m_reference;
    Host::Ref<Host::Transform> _root;
    Host::Ref<Host::Transform> _offset;
};

/// Moves one object to the world pose of head or hand. `_poseType` is read only when the component is created. Does
/// nothing without a rig.
class TransformWorldSpaceUserPoseSync final : public Host::Component {
    HOST_TYPE(TransformWorldSpaceUserPoseSync, Host::Component, HOST_INJECT(m_reference), HOST_FIELD(_poseType),
              HOST_FIELD(_targetTransform), HOST_ORDER(ExecutionOrder::WorldSpacePoseSync))

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Host::Ref<IWorldSpaceUserPose> m_reference;
    PoseType _poseType = PoseType::Head;
    Host::Ref<Host::Transform> _targetTransform;
    PosRot (IWorldSpaceUserPose::*m_getter)() const = &IWorldSpaceUserPose::WorldHead;
};

}  // namespace Fennic::Platform
