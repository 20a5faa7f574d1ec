// The navigation mesh: the surface on which walkers can stand, computed from triangles, with holes for obstacles. Built
// with Recast and Detour. Only the navigation's own sources use it.
#pragma once

#include <glm/vec3.hpp>

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

class dtNavMeshQuery;
class dtQueryFilter;

namespace Host {

/// The size and abilities of the walkers for whom the mesh is built. Lengths are in metres, `slope` is in degrees.
struct WalkerSize {
    float radius = 0.3f;
    float height = 1.8f;
    float step = 0.3f;
    float slope = 45;
};

struct GroundTriangle {
    static constexpr int NoGround = -1;  // the area of triangles on which nobody can stand

    std::array<glm::vec3, 3> corners;  // clockwise as seen from outside the collider
    int area = 0;

    friend bool operator==(const GroundTriangle&, const GroundTriangle&) = default;
};

/// An upright hole in the mesh. With an angle, it is a box that is turned about the vertical axis. Without one, it is a
/// cylinder with the diameter `size.x`.
struct GroundHole {
    glm::vec3 centre;
    glm::vec3 size;
    std::optional<float> angle;  // in degrees
};

class GroundMesh {
public:
    GroundMesh(std::span<const GroundTriangle> triangles, const WalkerSize& size);
    ~GroundMesh();

    using HoleId = std::vector<std::uint32_t>;  // of its parts
    HoleId AddHole(const GroundHole& hole);
    void RemoveHole(const HoleId& id);

    /// Applies all added and removed holes. When there are many, some change the mesh before.
    void Update();

    /// A point on the mesh, with the polygon that contains it.
    struct Spot {
        std::uint32_t polygon;
        glm::vec3 point;
    };

    /// Returns the nearest point on the areas that the filter allows, at most `reach` away along each axis.
    std::optional<Spot> Nearest(const glm::vec3& point, const glm::vec3& reach, const dtQueryFilter& filter) const;

    dtNavMeshQuery& Query() const { return *m_query; }

    /// Creates a filter from a mask with one bit for each area, 0 to 15.
    static dtQueryFilter FilterFor(std::uint32_t areaMask);

private:
    class Builder;
    struct Tiles;

    std::uint32_t AddPart(const GroundHole& part);
    void MakeRoomForChange();

    WalkerSize m_size;
    int m_openChanges = 0;  // parts of holes that were added or removed since the last update
    std::unique_ptr<Tiles> m_tiles;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> m_query;
};

}  // namespace Host
