#include "host/objects/PoseWatch.h"

#include "host/objects/Transform.h"

namespace Host {

PoseWatch::PoseWatch(Transform& transform, std::vector<PoseWatch*>& moved)
    : m_transform(transform), m_moved(moved), m_next(std::exchange(transform.m_watches, this)) {
    Note();
}

PoseWatch::~PoseWatch() {
    PoseWatch** link = &m_transform.m_watches;
    while (*link != this) {
        link = &(*link)->m_next;
    }
    *link = m_next;
    if (m_isNoted) {
        std::erase(m_moved, this);
    }
}

}  // namespace Host
