/*
 * Copies poses from the injected interfaces onto scene objects in each frame. The only thing
 * decided earlier is which pose the world-space sync reads: it picks a getter at creation and
 * calls it from then on.
 */
#include "platform/xr_rig/PoseSyncs.h"

namespace Fennic::Platform {

void TransformLocalUserPoseSync::OnFrame() {
    SetLocalPosRot(*_head, m_reference->Head());
    SetLocalPosRot(*_leftHandGrip, m_reference->LeftHandGrip());
    SetLocalPosRot(*_rightHandGrip, m_reference->RightHandGrip());
}

void TransformLocalUserPoseAnySync::OnFrame() {
    const auto move = [](const std::vector<Host::Ref<Host::Transform>>& targets, const PosRot& pose) {
        for (const auto& target : targets) {
            SetLocalPosRot(*target, pose);
        }
    };
    move(_head, m_reference->Head());
    move(_leftHandGrip, m_reference->LeftHandGrip());
    move(_rightHandGrip, m_reference->RightHandGrip());
}

void TransformLocomotionSpaceSync::OnFrame() {
    if (!m_reference) {
        return;
    }
    // The offset is set relative to its parent and the root in the world, so an offset below the
    // root keeps its local pose when the root moves.
    SetLocalPosRotScale(*_offset, m_reference->Offset());
    SetWorldPosRotLocalScale(*_root, m_reference->Root());
}

// Head needs no branch, because m_getter points to WorldHead from its initializer.
void TransformWorldSpaceUserPoseSync::OnCreated() {
    if (_poseType == PoseType::LeftHandGrip) {
        m_getter = &IWorldSpaceUserPose::WorldLeftHandGrip;
    } else if (_poseType == PoseType::RightHandGrip) {
        m_getter = &IWorldSpaceUserPose::WorldRightHandGrip;
    }
}

void TransformWorldSpaceUserPoseSync::OnFrame() {
    if (m_reference) {
        // The call through the member pointer is still virtual, so it reaches the override of the
        // injected object.
        SetWorldPosRot(*_targetTransform, ((*m_reference).*m_getter)());
    }
}

}  // namespace Fennic::Platform
