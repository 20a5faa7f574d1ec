// A way over one ground, from where somebody stands to a goal. For the navigation's inner use.
#pragma once

#include "host/navigation/GroundMesh.h"

#include <DetourPathCorridor.h>

#include <vector>

namespace Host {

class GroundPath {
public:
    /// Someone stands at `start` and may walk on the areas of the mask. The mesh must outlive the path.
    GroundPath(const GroundMesh& ground, const GroundMesh::Spot& start, std::uint32_t areaMask);

    /// Begins anew somewhere else, without a way, in the memory that it has.
    void Restart(const GroundMesh& ground, const GroundMesh::Spot& start, std::uint32_t areaMask);

    /// Leads to the reachable point that is nearest to the goal. False when there is no ground near the goal at all.
    bool LeadTo(const glm::vec3& goal);

    /// Stays where it is.
    void Clear() { m_corners.clear(); }

    const std::vector<glm::vec3>& Corners() const { return m_corners; }  // those ahead, the end last
    float Length() const;

    /// Goes on along the corners.
    void Advance(float distance);

    glm::vec3 Position() const;

private:
    void FindCorners();

    const GroundMesh* m_ground = nullptr;
    dtQueryFilter m_filter;
    dtPathCorridor m_corridor;
    std::vector<glm::vec3> m_corners;
};

}  // namespace Host
