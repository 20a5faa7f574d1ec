/*
 * Keeps each watch in its transform's chain from construction to destruction, and can move a
 * transform without noting any watch.
 */
#include "host/objects/PoseWatch.h"

#include "host/objects/Transform.h"

namespace Host {

PoseWatch::PoseWatch(Transform& transform, List& moved)
    : m_transform(transform), m_moved(moved), m_next(std::exchange(transform.m_watches, this)) {
    Note();
}

// Walks pointers to links, so the head of the chain needs no special case. The transform must
// outlive the watch.
PoseWatch::~PoseWatch() {
    PoseWatch** link = &m_transform.m_watches;
    while (*link != this) {
        link = &(*link)->m_next;
    }
    *link = m_next;
    // After Take the watch has already left the list.
    if (m_isNoted) {
        m_moved.Remove(*this);
    }
}

void PoseWatch::MoveUnnoticed(Transform& transform, const Pose& localPose) {
    transform.m_localPosition = localPose.position;
    transform.m_localRotation = localPose.rotation;
    ResolveAgain(transform);
}

// Whatever was not resolved stays so, or its next change would not be noticed.
void PoseWatch::ResolveAgain(const Transform& transform) {
    if (std::exchange(transform.m_isResolved, false)) {
        transform.Resolve();
        for (const Transform* const child : transform.m_children) {
            ResolveAgain(*child);
        }
    }
}

}  // namespace Host
