// Notes when a transform moves, for systems that follow many transforms and cannot check each of them in every frame:
//
//     for (PoseWatch* const watch : std::exchange(m_moved, {})) {
//         watch->Take();                              // then read its pose: only after that is a new move noted
//     }
#pragma once

#include <vector>

namespace Host {

class Transform;

class PoseWatch {
public:
    /// Adds itself to `moved` at once, and again whenever the world pose has changed since `Take`.
    PoseWatch(Transform& transform, std::vector<PoseWatch*>& moved);
    PoseWatch(const PoseWatch&) = delete;
    PoseWatch& operator=(const PoseWatch&) = delete;
    ~PoseWatch();

    /// Adds itself to the list as if the transform had moved.
    void Note() {
        if (!m_isNoted) {
            m_isNoted = true;
            m_moved.push_back(this);
        }
    }

    /// Call this when the watch has been removed from the list, so that it can be added again.
    void Take() { m_isNoted = false; }

private:
    friend class Transform;

    Transform& m_transform;
    std::vector<PoseWatch*>& m_moved;
    PoseWatch* m_next;
    bool m_isNoted = false;
};

}  // namespace Host
