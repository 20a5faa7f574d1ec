/*
 * Takes a snapshot of the locomotion space and derives the world poses from that same snapshot, so
 * the values agree with each other until the next update.
 */
#include "platform/xr_rig/SimpleWorldSpacePoseCache.h"

#include "host/base/Math.h"

namespace Fennic::Platform {

SimpleWorldSpacePoseCache::SimpleWorldSpacePoseCache(Host::Ref<IUserPose> userPose,
                                                     Host::Ref<ILocomotionSpace> locomotionSpace)
    : m_userPose(std::move(userPose)), m_locomotionSpace(std::move(locomotionSpace)) {}

void SimpleWorldSpacePoseCache::UpdateCache() {
    m_root = m_locomotionSpace->Root();
    m_offset = m_locomotionSpace->Offset();
    const glm::mat4 toWorld = ToMatrix4x4(m_root) * ToMatrix4x4(m_offset);
    // Positions go through the full matrix, scale included, but a rotation needs a quaternion,
    // which is rebuilt here from the turned z and y axes. With a root scale of 2 and no offset, a
    // head at height 1.5 ends up 3 above the root, its rotation unaffected by the scale.
    const glm::quat turn = Host::LookRotation(toWorld[2], toWorld[1]);
    const auto inWorld = [&](const PosRot& pose) {
        return PosRot{toWorld * glm::vec4(pose.position, 1), turn * pose.rotation};
    };
    m_worldHead = inWorld(m_userPose->Head());
    m_worldLeftHandGrip = inWorld(m_userPose->LeftHandGrip());
    m_worldRightHandGrip = inWorld(m_userPose->RightHandGrip());
}

}  // namespace Fennic::Platform
