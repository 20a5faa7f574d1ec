// A path over one navigation mesh, from the current position of a walker to a goal. Only the navigation's own sources
// use it.
#pragma once

#include "host/navigation/GroundMesh.h"

#include <DetourPathCorridor.h>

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
    bool IsIntact();

    /// Whether the path ends before the goal, because something is in the way.
    bool IsBlocked() const { return m_isBlocked; }

    /// Removes the path. The position stays.
    void Clear() { m_corners.clear(); }

    const std::vector<glm::vec3>& Corners() const { return m_corners; }  // the corners ahead, the last one is the end
    float Length() const;

    /// Moves the position along the path, by `distance` in metres, and from there by `aside`, if there is room.
    void Advance(float distance, const glm::vec3& aside);

    glm::vec3 Position() const;

private:
    void FindCorners();
    bool IsFreeUpTo(const glm::vec3& point) const;

    const GroundMesh* m_ground = nullptr;
    dtQueryFilter m_filter;
    dtPathCorridor m_corridor;
    std::vector<glm::vec3> m_corners;
    bool m_isBlocked = false;
};

}  // namespace Host
