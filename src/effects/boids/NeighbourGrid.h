// Finds the boids near a point without looking at the whole flock:
//
//     grid.Build(positions, boids, parity, radius);
//     grid.ForEachNear(position, [&](const NeighbourGrid::Member& other) { ... });
//
// The members are sorted into cubic cells as large as the radius, so all within the radius lie in the 27 cells around
// the point. A flock that spans more cells than there is room for wraps around: far cells then share a place, which
// costs a few more distance tests and misses nobody.
#pragma once

#include "effects/boids/Boid.h"

#include <glm/glm.hpp>

#include <cstdint>
#include <span>
#include <vector>

namespace Fennic::Solvane::Boids {

class NeighbourGrid {
public:
    struct Member {
        glm::vec3 position;
        glm::vec3 velocity;
    };

    /// Allocates all that a flock of `count` boids needs.
    explicit NeighbourGrid(std::size_t count = 0);

    /// Fills the grid with every second boid, beginning with index `parity` (0 or 1). `radius` is in metres.
    void Build(std::span<const glm::vec3> positions, std::span<const Boid> boids, std::size_t parity, float radius);

    /// Visits each member within the radius once, and some that are farther away.
    void ForEachNear(const glm::vec3& point, auto&& visit) const {
        const glm::ivec3 middle = CellOf(point);
        for (int z = -1; z <= 1; ++z) {
            for (int y = -1; y <= 1; ++y) {
                for (int x = -1; x <= 1; ++x) {
                    for (const Member& member : MembersOf(middle + glm::ivec3(x, y, z))) {
                        visit(member);
                    }
                }
            }
        }
    }

private:
    glm::ivec3 CellOf(const glm::vec3& point) const;
    void FitTo(const glm::ivec3& extent);

    std::size_t IndexOf(const glm::ivec3& cell) const {
        const glm::ivec3 wrapped = cell & ((1 << m_bits) - 1);
        return static_cast<std::size_t>((((wrapped.z << m_bits.y) | wrapped.y) << m_bits.x) | wrapped.x);
    }

    std::span<const Member> MembersOf(const glm::ivec3& cell) const {
        const std::size_t index = IndexOf(cell);
        return {m_members.data() + m_starts[index], m_members.data() + m_starts[index + 1]};
    }

    int m_mostBits;        // there is room for 2 ^ m_mostBits cells
    glm::ivec3 m_bits{0};  // the grid has 2 ^ m_bits cells along each axis
    double m_cellsPerMetre = 0;
    std::vector<glm::ivec3> m_cells;      // the cell of each member, in the order of the flock
    std::vector<std::uint32_t> m_starts;  // where each cell begins in `m_members`, and where the last one ends
    std::vector<Member> m_members;
};

}  // namespace Fennic::Solvane::Boids
