#include "host/navigation/GroundPath.h"

#include <DetourCommon.h>

#include <array>

namespace Host {
namespace {

constexpr int LongestPath = 512;  // in polygons
constexpr int MostCorners = 256;

glm::vec3 FromDetour(const float* point) {
    return {point[0], point[1], point[2]};
}

}  // namespace

GroundPath::GroundPath(const GroundMesh& ground, const GroundMesh::Spot& start, std::uint32_t areaMask) {
    m_corridor.init(LongestPath);
    Restart(ground, start, areaMask);
}

void GroundPath::Restart(const GroundMesh& ground, const GroundMesh::Spot& start, std::uint32_t areaMask) {
    m_ground = &ground;
    m_filter = GroundMesh::FilterFor(areaMask);
    m_corridor.reset(start.polygon, &start.point.x);
    m_corners.clear();
    m_isBlocked = false;
}

glm::vec3 GroundPath::Position() const {
    return FromDetour(m_corridor.getPos());
}

bool GroundPath::LeadTo(const glm::vec3& goal) {
    std::optional<GroundMesh::Spot> end;
    for (float reach = 2; !end && reach < 2000; reach *= 8) {
        end = m_ground->Nearest(goal, glm::vec3(reach), m_filter);
    }
    if (!end) {
        return false;
    }
    std::array<dtPolyRef, LongestPath> polygons;
    int count = 0;
    m_ground->Query().findPath(m_corridor.getFirstPoly(), end->polygon, m_corridor.getPos(), &end->point.x, &m_filter,
                               polygons.data(), &count, LongestPath);
    if (count == 0) {
        return false;
    }
    const dtPolyRef last = polygons[static_cast<std::size_t>(count - 1)];
    m_isBlocked = last != end->polygon;
    if (m_isBlocked) {
        const glm::vec3 wanted = end->point;
        m_ground->Query().closestPointOnPoly(last, &wanted.x, &end->point.x, nullptr);
    }
    m_corridor.setCorridor(&end->point.x, polygons.data(), count);
    FindCorners();
    return true;
}

bool GroundPath::IsIntact() {
    return m_corridor.isValid(LongestPath, &m_ground->Query(), &m_filter);
}

void GroundPath::FindCorners() {
    std::array<glm::vec3, MostCorners> corners;
    std::array<unsigned char, MostCorners> flags;
    std::array<dtPolyRef, MostCorners> polygons;
    const int count = m_corridor.findCorners(&corners.data()->x, flags.data(), polygons.data(), MostCorners,
                                             &m_ground->Query(), &m_filter);
    m_corners.assign(corners.begin(), corners.begin() + count);
}

float GroundPath::Length() const {
    float length = 0;
    glm::vec3 from = Position();
    for (const glm::vec3& corner : m_corners) {
        length += glm::distance(from, corner);
        from = corner;
    }
    return length;
}

void GroundPath::Advance(float distance, const glm::vec3& aside) {
    // `FindCorners` leaves out corners that are nearer than this, in metres. So a walker goes right up to such a
    // corner: from just before it, its way would lead through the wall.
    constexpr float Near = 0.01f;
    glm::vec3 position = Position();
    for (const glm::vec3& corner : m_corners) {
        const float toCorner = glm::distance(position, corner);
        if (toCorner > distance + Near) {
            position += (corner - position) * (distance / toCorner);
            break;
        }
        position = corner;
        distance = std::max(distance - toCorner, 0.0f);
        // The straight line to a point behind the corner leads through the wall, and the position would stay here.
        m_corridor.movePosition(&position.x, &m_ground->Query(), &m_filter);
    }
    m_corridor.movePosition(&position.x, &m_ground->Query(), &m_filter);
    if (const glm::vec3 beside = Position() + aside; aside != glm::vec3(0) && IsFreeUpTo(beside)) {
        m_corridor.movePosition(&beside.x, &m_ground->Query(), &m_filter);
    }
    // Looks for a shorter way through the polygons nearby. A walker that has stepped aside, or is on the edge between
    // two polygons, could otherwise go to and fro for ever.
    m_corridor.optimizePathTopology(&m_ground->Query(), &m_filter);
    FindCorners();
    // Just past a corner, the polygons can lead back to it, although the next one is in sight.
    if (m_corners.size() > 1) {
        constexpr float NoFurther = 0.01f;  // than that one: a longer look would end at the wall behind it
        m_corridor.optimizePathVisibility(&m_corners[1].x, NoFurther, &m_ground->Query(), &m_filter);
        FindCorners();
    }
}

bool GroundPath::IsFreeUpTo(const glm::vec3& point) const {
    float reached = 0;  // the share of the way at which a wall stops it, or more than 1
    glm::vec3 wallNormal;
    m_ground->Query().raycast(m_corridor.getFirstPoly(), m_corridor.getPos(), &point.x, &m_filter, &reached,
                              &wallNormal.x, nullptr, nullptr, 0);
    return reached > 1;
}

}  // namespace Host
