/*
 * Gives jobs access to bones in world space, through the puppet and the pose, and to places
 * through the transforms that the graph copied for this step. Handles that lead nowhere read as
 * the origin without rotation, and writes to such bones are dropped.
 */
#include "host/animation/graphs/PoseStream.h"

#include "host/animation/Puppet.h"

namespace Host {
namespace {

// False for a default handle, which has no pointer, and for a bone whose joint is still -1.
bool IsThere(const int* joint) {
    return joint && *joint >= 0;
}

}  // namespace

glm::vec3 PoseStream::Position(const BoneHandle& bone) const {
    return IsThere(bone.m_joint) ? m_puppet.InWorld(m_pose, *bone.m_joint).position : glm::vec3(0);
}

glm::quat PoseStream::Rotation(const BoneHandle& bone) const {
    return IsThere(bone.m_joint) ? m_puppet.InWorld(m_pose, *bone.m_joint).rotation : glm::quat(1, 0, 0, 0);
}

void PoseStream::SetPosition(const BoneHandle& bone, const glm::vec3& position) {
    if (IsThere(bone.m_joint)) {
        m_puppet.SetPosition(m_pose, *bone.m_joint, position);
    }
}

void PoseStream::SetRotation(const BoneHandle& bone, const glm::quat& rotation) {
    if (IsThere(bone.m_joint)) {
        m_puppet.SetRotation(m_pose, *bone.m_joint, rotation);
    }
}

glm::vec3 PoseStream::Position(const PlaceHandle& place) const {
    return place.m_pose ? place.m_pose->position : glm::vec3(0);
}

glm::quat PoseStream::Rotation(const PlaceHandle& place) const {
    return place.m_pose ? place.m_pose->rotation : glm::quat(1, 0, 0, 0);
}

}  // namespace Host
