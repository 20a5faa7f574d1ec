/*
 * Finds a way over a `GroundMesh` and moves a position along it. `LeadTo` has Detour search the
 * polygons up to the goal and turns them into the points of `m_ahead`. `Advance` uses these up
 * from the front, and after a step aside it calls `LeadTo` again with the stored goal. The
 * searches share the mesh's one query object, which holds their state, so two paths on a mesh must
 * not search at the same time.
 */
#include "host/navigation/GroundPath.h"

#include "host/base/Math.h"

#include <algorithm>
#include <array>
#include <limits>

namespace Host {
namespace {

constexpr int LongestPath = 512;  // in polygons
constexpr int MostPoints = 2 * LongestPath;

/// Seen from above, in metres.
float DistanceToLine(const glm::vec3& point, const glm::vec3& from, const glm::vec3& to) {
    const glm::vec3 level(1, 0, 1);
    const glm::vec3 line = (to - from) * level;
    const glm::vec3 way = (point - from) * level;
    const float length2 = glm::dot(line, line);
    const float share = length2 > 0 ? Clamp(glm::dot(way, line) / length2, 0, 1) : 0;
    return glm::distance(way, line * share);
}

}  // namespace

GroundPath::GroundPath(const GroundMesh& ground, const GroundMesh::Spot& start, std::uint32_t areaMask) {
    Restart(ground, start, areaMask);
}

void GroundPath::Restart(const GroundMesh& ground, const GroundMesh::Spot& start, std::uint32_t areaMask) {
    m_ground = &ground;
    m_filter = GroundMesh::FilterFor(areaMask);
    m_position = start;
    m_ahead.clear();
    m_isBlocked = false;
}

bool GroundPath::LeadTo(const glm::vec3& goal) {
    m_goal = goal;
    m_ahead.clear();
    std::optional<GroundMesh::Spot> end;
    // Tries 2, 16, 128 and 1024 m, so that a goal close to the ground needs only a small search.
    for (float reach = 2; !end && reach < 2000; reach *= 8) {
        end = m_ground->Nearest(goal, glm::vec3(reach), m_filter);
    }
    if (!end) {
        return false;
    }
    dtNavMeshQuery& query = m_ground->Query();
    std::array<dtPolyRef, LongestPath> polygons;
    int count = 0;
    query.initSlicedFindPath(m_position.polygon, end->polygon, &m_position.point.x, &end->point.x, &m_filter,
                             DT_FINDPATH_ANY_ANGLE);
    query.updateSlicedFindPath(std::numeric_limits<int>::max(), nullptr);
    query.finalizeSlicedFindPath(polygons.data(), &count, LongestPath);
    if (count == 0) {
        return false;
    }
    const dtPolyRef last = polygons[static_cast<std::size_t>(count - 1)];
    // The search leads to the polygon nearest to the goal when it cannot get there. A path cut off
    // after 512 polygons counts as blocked too.
    m_isBlocked = last != end->polygon;
    if (m_isBlocked) {
        const glm::vec3 wanted = end->point;
        query.closestPointOnPoly(last, &wanted.x, &end->point.x, nullptr);
    }

    std::array<glm::vec3, MostPoints> points;
    std::array<dtPolyRef, MostPoints> entered;
    int pointCount = 0;
    query.findStraightPath(&m_position.point.x, &end->point.x, polygons.data(), count, &points.data()->x, nullptr,
                           entered.data(), &pointCount, MostPoints, DT_STRAIGHTPATH_ALL_CROSSINGS);
    // Detour gives the end point the polygon 0, so it gets the last one instead. As all crossings
    // are in the list, `IsIntact` can check each polygon that the path enters.
    for (std::size_t i = 1; i < static_cast<std::size_t>(pointCount); ++i) {  // the first is the position
        m_ahead.push_back({entered[i] ? entered[i] : last, points[i]});
    }
    return true;
}

// A tile that is made anew gives its polygons new references, so the old ones fail here even where
// the ground looks the same.
bool GroundPath::IsIntact() const {
    const auto isThere = [&](const GroundMesh::Spot& spot) {
        return m_ground->Query().isValidPolyRef(spot.polygon, &m_filter);
    };
    return isThere(m_position) && std::ranges::all_of(m_ahead, isThere);
}

// Skips crossings on a straight stretch. From (0, 0, 0), with (1, 0, 0), (2, 0, 0) and (2, 0, 3)
// ahead, the first is passed over and the second returned, as it lies 1.7 m off the line to the
// third.
const glm::vec3& GroundPath::NextCorner() const {
    constexpr float Noticeable = 0.01f;  // in metres; also how near a corner counts as passed
    auto corner = m_ahead.begin();
    while (corner + 1 != m_ahead.end() &&
           DistanceToLine(corner->point, m_position.point, (corner + 1)->point) < Noticeable) {
        ++corner;
    }
    return corner->point;
}

float GroundPath::Length() const {
    float length = 0;
    glm::vec3 from = m_position.point;
    for (const GroundMesh::Spot& next : m_ahead) {
        length += glm::distance(from, next.point);
        from = next.point;
    }
    return length;
}

void GroundPath::Advance(float distance, const glm::vec3& aside) {
    constexpr float Rounding = 1e-4f;  // what is left of a way is never too short to have a direction
    auto next = m_ahead.begin();
    // To go 0.5 m when the first point is 0.3 m away and the second 1 m beyond it, this takes over
    // the first point with its polygon, then covers the remaining 0.2 m towards the second.
    for (; next != m_ahead.end(); ++next) {
        const float toNext = glm::distance(m_position.point, next->point);
        if (toNext > distance + Rounding) {
            m_position.point = Lerp(m_position.point, next->point, distance / toNext);
            break;
        }
        distance = std::max(distance - toNext, 0.0f);
        m_position = *next;
    }
    m_ahead.erase(m_ahead.begin(), next);
    if (!m_ahead.empty() && aside != glm::vec3(0) && StepTo(m_position.point + aside)) {
        LeadTo(m_goal);
    }
}

/// Moves the position straight to a point nearby, unless a wall is in the way.
bool GroundPath::StepTo(const glm::vec3& point) {
    std::array<dtPolyRef, 16> passed;
    int count = 0;
    float reached = 0;  // the share of the way at which a wall stops it, or more than 1
    glm::vec3 wallNormal;
    const dtNavMeshQuery& query = m_ground->Query();
    query.raycast(m_position.polygon, &m_position.point.x, &point.x, &m_filter, &reached, &wallNormal.x, passed.data(),
                  &count, static_cast<int>(passed.size()));
    if (reached <= 1 || count == 0) {
        return false;
    }
    m_position.polygon = passed[static_cast<std::size_t>(count - 1)];
    // The ray ignores heights, so the point has to be put back onto the polygon.
    query.closestPointOnPoly(m_position.polygon, &point.x, &m_position.point.x, nullptr);
    return true;
}

}  // namespace Host
