// Notes when a transform moves, for those who keep many of them in step and cannot look at each:
//
//     for (PoseWatch* const watch : std::exchange(m_moved, {})) {
//         watch->Take();                              // and then read its pose: only that makes it look out again
//     }
#pragma once

#include <vector>

namespace Host {

class Transform;

class PoseWatch {
public:
    /// Enters itself into `moved` at once, and again whenever the world pose has changed since it was taken.
    PoseWatch(Transform& transform, std::vector<PoseWatch*>& moved);
    PoseWatch(const PoseWatch&) = delete;
    PoseWatch& operator=(const PoseWatch&) = delete;
    ~PoseWatch();

    /// As if the transform had moved.
    void Note() {
        if (!m_isNoted) {
            m_isNoted = true;
            m_moved.push_back(this);
        }
    }

    void Take() { m_isNoted = false; }

private:
    friend class Transform;

    Transform& m_transform;
    std::vector<PoseWatch*>& m_moved;
    PoseWatch* m_next;
    bool m_isNoted = false;
};

}  // namespace Host
