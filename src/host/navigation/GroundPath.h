// A path over one navigation mesh, from the current position of a walker to a goal. Only the navigation's own sources
// use it.
#pragma once

#include "host/navigation/GroundMesh.h"

#include <DetourNavMeshQuery.h>

#include <vector>

namespace Host {

class GroundPath {
public:
    /// Begins at `start`, without a goal. The path uses only areas of the mask. The mesh must outlive the path.
    GroundPath(const GroundMesh& ground, const GroundMesh::Spot& start, std::uint32_t areaMask);

    /// The same as constructing a new path, but reuses the memory.
    void Restart(const GroundMesh& ground, const GroundMesh::Spot& start, std::uint32_t areaMask);

    /// Finds the path to the goal, or to the reachable point nearest to it. Returns false if there is no ground near
    /// the goal.
    bool LeadTo(const glm::vec3& goal);

    /// Whether all ground along the path is as it was when the path was found.
    bool IsIntact() const;

    /// Whether the path ends before the goal, because something is in the way.
    bool IsBlocked() const { return m_isBlocked; }

    /// Removes the path. The position stays.
    void Clear() { m_ahead.clear(); }

    /// Whether there is nothing left to walk.
    bool IsEmpty() const { return m_ahead.empty(); }

    const glm::vec3& Position() const { return m_position.point; }

    /// The length of what is left, in metres.
    float Length() const;

    /// The end of the path, and the next point at which it turns, or also its end. Only for a path that is not empty.
    const glm::vec3& End() const { return m_ahead.back().point; }
    const glm::vec3& NextCorner() const;

    /// Moves the position along the path, by `distance` in metres, and from there by `aside`, if there is room.
    void Advance(float distance, const glm::vec3& aside);

private:
    bool StepTo(const glm::vec3& point);

    const GroundMesh* m_ground = nullptr;
    dtQueryFilter m_filter;
    GroundMesh::Spot m_position;
    glm::vec3 m_goal{0};
    std::vector<GroundMesh::Spot> m_ahead;  // the corners, and each point at which the path enters a polygon
    bool m_isBlocked = false;
};

}  // namespace Host
