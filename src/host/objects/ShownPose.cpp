/*
 * Turns a world pose into the parent's space once, writes it without notice, and later puts the
 * former local pose back.
 */
#include "host/objects/ShownPose.h"

#include "host/objects/PoseWatch.h"
#include "host/objects/Transform.h"

namespace Host {

ShownPose::ShownPose(Transform& place, const Pose& pose) : m_place(place), m_own(place.LocalPose()), m_shown(pose) {
    if (const Ref<Transform> parent = place.Parent()) {
        m_shown = {parent->PointToLocal(pose.position), glm::inverse(parent->Rotation()) * pose.rotation};
    }
    PoseWatch::MoveUnnoticed(place, m_shown);
}

ShownPose::~ShownPose() {
    const Pose current = m_place.LocalPose();
    // An exact comparison: if the local pose differs in the least by now, the newer one stays.
    if (current.position == m_shown.position && current.rotation == m_shown.rotation) {
        PoseWatch::MoveUnnoticed(m_place, m_own);
    }
}

}  // namespace Host
