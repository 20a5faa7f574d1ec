// The surface that walkers can stand on, worked out from triangles, with holes where obstacles are. Recast and Detour
// behind the words of the navigation; for its inner use.
#pragma once

#include <glm/vec3.hpp>

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>

class dtNavMeshQuery;
class dtQueryFilter;

namespace Host {

/// Who shall be able to walk there.
struct WalkerSize {
    float radius = 0.3f;
    float height = 1.8f;
    float step = 0.3f;
    float slope = 45;
};

struct GroundTriangle {
    std::array<glm::vec3, 3> corners;  // clockwise as seen from outside
    int area = 0;
};

/// Upright, turned about the vertical axis. Without an angle it is round, as wide as its size along x.
struct GroundHole {
    glm::vec3 centre;
    glm::vec3 size;
    std::optional<float> angle;  // in degrees
};

class GroundMesh {
public:
    GroundMesh(std::span<const GroundTriangle> triangles, const WalkerSize& size);
    ~GroundMesh();

    using HoleId = std::uint32_t;
    HoleId AddHole(const GroundHole& hole);
    void RemoveHole(HoleId id);

    /// Carries out what has been asked for; until then the mesh is as before.
    void Update();

    struct Spot {
        std::uint32_t polygon;
        glm::vec3 point;
    };

    /// The nearest point on areas of the filter, up to `reach` away along each axis.
    std::optional<Spot> Nearest(const glm::vec3& point, const glm::vec3& reach, const dtQueryFilter& filter) const;

    dtNavMeshQuery& Query() const { return *m_query; }

    /// One bit for each area from 0 to 15.
    static dtQueryFilter FilterFor(std::uint32_t areaMask);

private:
    class Builder;
    struct Tiles;

    WalkerSize m_size;
    std::unique_ptr<Tiles> m_tiles;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> m_query;
};

}  // namespace Host
