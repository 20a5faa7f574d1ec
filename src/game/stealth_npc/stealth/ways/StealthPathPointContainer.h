// The points of a patrol's round: those children of this object that are active when it is created, in their order.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::Stealth {

class StealthPathPointContainer final : public Host::Component {
    HOST_TYPE(StealthPathPointContainer, Host::Component)

public:
    int Count() const { return static_cast<int>(m_pathPoints.size()); }

    /// Throws `std::out_of_range` for an index that is not from 0 to `Count()` - 1.
    const Host::Ref<Host::Transform>& GetPoint(int index) const {
        return m_pathPoints.at(static_cast<std::size_t>(index));
    }

    /// Any index counts round the loop: -1 is the last point.
    const Host::Ref<Host::Transform>& GetPointRepeated(int index) const { return GetPoint(GetIndexRepeated(index)); }
    int GetIndexRepeated(int index) const { return RepeatInt(index, Count()); }

    /// Wraps `i` into 0 to `j` - 1. For a `j` of 0 it returns `i`.
    static int RepeatInt(int i, int j) { return j == 0 ? i : (i % j + j) % j; }

    /// Returns the nearest point, with its index and its distance in metres. Without points these are an empty
    /// reference, -1 and infinity.
    Host::Ref<Host::Transform> FindNearest(const glm::vec3& target, int& index, float& distance) const;

private:
    void OnCreated() override;

    std::vector<Host::Ref<Host::Transform>> m_pathPoints;
};

}  // namespace Fennic::Solvane::Stealth
