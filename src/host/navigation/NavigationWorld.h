// Holds all grounds, obstacles and walkers, updates the navigation meshes and moves the walkers. Part of the running
// host; only the navigation's own sources use it.
#pragma once

#include "host/base/HostPart.h"
#include "host/frame/Subscription.h"
#include "host/navigation/GroundMesh.h"
#include "host/objects/PoseWatch.h"
#include "host/objects/Ref.h"

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

namespace Host {

class PathObstacle;
class PathWalker;
class WalkableGround;

/// A point on a navigation mesh, with the ground that the mesh belongs to.
struct GroundSpot {
    const GroundMesh* mesh;
    GroundMesh::Spot spot;
    Ref<WalkableGround> ground;
};

/// Counts the changes of all meshes.
struct GroundVersion {
    std::uint32_t grounds = 0;  // those that were built or removed; then all paths must be searched again
    std::uint32_t holes = 0;    // those that were cut or closed; then only the paths that they touch must be
};

class NavigationWorld : public HostPart<NavigationWorld> {
public:
    /// Hooks into the running frame loop.
    NavigationWorld();
    ~NavigationWorld();

    void Add(WalkableGround& ground);
    void Remove(const WalkableGround& ground);
    void Add(PathObstacle& obstacle);
    void Remove(const PathObstacle& obstacle);
    /// The obstacle's shape has changed: its hole is cut again at the next update.
    void Outdate(const PathObstacle& obstacle);
    void Add(PathWalker& walker) { m_walkers.push_back(&walker); }
    void Remove(PathWalker& walker) { std::erase(m_walkers, &walker); }

    /// Updates the meshes, and returns their version.
    GroundVersion Update();

    std::optional<GroundSpot> Nearest(const glm::vec3& point, const glm::vec3& reach, std::uint32_t areaMask);

    /// Returns how far a walker steps to the right for others in its way, in metres for each metre ahead. It never
    /// waits for them: where there is no room, they pass through one another.
    float StepAside(const PathWalker& walker, const glm::vec3& direction) const;

    /// Returns the point on the ground's colliders above or below a point of its mesh, which is only approximate.
    static glm::vec3 OnSurface(const glm::vec3& point, const WalkableGround& ground);

private:
    struct Ground {
        WalkableGround* owner;
        std::unique_ptr<GroundMesh> mesh;  // null until it is first needed
        std::unordered_map<const PathObstacle*, GroundMesh::HoleId> holes;
    };
    struct Obstacle : PoseWatch {
        Obstacle(PathObstacle& owner, List& moved);

        PathObstacle& owner;
        std::optional<GroundHole> hole;  // the one that was cut for it; none yet before the next update
    };

    void Walk();
    void CutOut(Ground& ground, const Obstacle& obstacle);

    std::vector<Ground> m_grounds;
    PoseWatch::List m_moved;
    std::map<std::uint32_t, Obstacle> m_obstacles;  // by their instance ids
    std::vector<PathWalker*> m_walkers;
    bool m_isOutdated = false;  // holes were added or removed
    GroundVersion m_version{.grounds = 1};
    Subscription m_hook;
};

}  // namespace Host
