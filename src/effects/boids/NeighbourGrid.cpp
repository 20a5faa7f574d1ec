#include "effects/boids/NeighbourGrid.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numeric>

namespace Fennic::Solvane::Boids {
namespace {

/// With four cells along an axis, the three around a point never share a place.
constexpr int LeastBits = 2;

/// Cells farther from the origin count as this one, which keeps all arithmetic within an int.
constexpr int FarthestCell = 1 << 29;

/// Cells are a little larger than the radius, so that rounding cannot put a neighbour two cells away.
constexpr double Margin = 1.001;

}  // namespace

NeighbourGrid::NeighbourGrid(std::size_t count)
    : m_mostBits(std::max(static_cast<int>(std::bit_width(count)), 3 * LeastBits)),
      m_cells((count + 1) / 2),
      m_starts((std::size_t{1} << m_mostBits) + 1),
      m_members((count + 1) / 2) {}

void NeighbourGrid::Build(std::span<const glm::vec3> positions, std::span<const Boid> boids, std::size_t parity,
                          float radius) {
    m_cellsPerMetre = 1 / (std::fmax(radius, 0.001f) * Margin);
    const std::span cells = std::span(m_cells).first((positions.size() + 1 - parity) / 2);
    glm::ivec3 low(FarthestCell);
    glm::ivec3 high(-FarthestCell);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i] = CellOf(positions[2 * i + parity]);
        low = glm::min(low, cells[i]);
        high = glm::max(high, cells[i]);
    }
    FitTo(glm::max(high - low, 0));

    // A counting sort: each entry first counts its cell, then marks its end, and is at last moved down to its start.
    const std::span starts = std::span(m_starts).first((std::size_t{1} << (m_bits.x + m_bits.y + m_bits.z)) + 1);
    std::ranges::fill(starts, 0);
    for (const glm::ivec3& cell : cells) {
        ++starts[IndexOf(cell)];
    }
    std::partial_sum(starts.begin(), starts.end(), starts.begin());
    for (std::size_t i = 0; i < cells.size(); ++i) {
        m_members[--starts[IndexOf(cells[i])]] = {positions[2 * i + parity], boids[2 * i + parity].Velocity};
    }
}

glm::ivec3 NeighbourGrid::CellOf(const glm::vec3& point) const {
    const auto along = [this](float metres) {
        const double cell = std::floor(metres * m_cellsPerMetre);
        return cell < FarthestCell ? static_cast<int>(std::max<double>(cell, -FarthestCell)) : FarthestCell;
    };
    return {along(point.x), along(point.y), along(point.z)};
}

/// Gives each axis enough cells for the flock's extent, then halves the longest axis until the grid fits its memory.
void NeighbourGrid::FitTo(const glm::ivec3& extent) {
    for (int axis = 0; axis < 3; ++axis) {
        m_bits[axis] = std::max(static_cast<int>(std::bit_width(static_cast<unsigned>(extent[axis]))), LeastBits);
    }
    while (m_bits.x + m_bits.y + m_bits.z > m_mostBits) {
        const int longer = m_bits.x >= m_bits.y ? 0 : 1;
        --m_bits[m_bits[longer] >= m_bits.z ? longer : 2];
    }
}

}  // namespace Fennic::Solvane::Boids
