// Notes when a transform moves, for systems that follow many transforms and cannot check each of them in every frame:
//
//     for (PoseWatch* const watch : std::exchange(m_moved, {})) {
//         watch->Take();                              // then read its pose: only after that is a new move noted
//     }
#pragma once

#include "host/base/IndexedList.h"
#include "host/base/Pose.h"

namespace Host {

class Transform;

class PoseWatch {
    std::size_t m_index = 0;

public:
    using List = IndexedList<PoseWatch*, &PoseWatch::m_index>;

    /// Adds itself to `moved` at once, and again whenever the world pose has changed since `Take`.
    PoseWatch(Transform& transform, List& moved);
    PoseWatch(const PoseWatch&) = delete;
    PoseWatch& operator=(const PoseWatch&) = delete;
    ~PoseWatch();

    /// Adds itself to the list as if the transform had moved.
    void Note() {
        if (!m_isNoted) {
            m_isNoted = true;
            m_moved.Add(this);
        }
    }

    /// Changes a transform's local pose without anybody noticing: neither its `PoseVersion` nor any watch.
    static void MoveUnnoticed(Transform& transform, const Pose& localPose);

    /// Call this when the watch has been removed from the list, so that it can be added again.
    void Take() { m_isNoted = false; }

private:
    friend class Transform;

    static void ResolveAgain(const Transform& transform);

    Transform& m_transform;
    List& m_moved;
    PoseWatch* m_next;
    bool m_isNoted = false;
};

}  // namespace Host
