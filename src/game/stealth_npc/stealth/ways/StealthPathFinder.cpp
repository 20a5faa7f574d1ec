/*
 * Answers a walk request by lookup: the start is snapped to the nearest segment, the goal to the
 * nearest node, and the table is asked for the chain from either end of that segment to that node.
 * What comes back is a view into the table, so a request copies no points. The order of the node
 * list is part of the data: a node moved within it takes on another node's chains.
 */
#include "game/stealth_npc/stealth/ways/StealthPathFinder.h"

#include "game/stealth_npc/stealth/ways/Nearest.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Stealth {

// ---- The graph ----

glm::vec3 StealthNode::Position() const {
    return ThisTransform ? ThisTransform->Position() : Place()->Position();
}

Host::Ref<StealthNode> StealthPath::GetOtherNode(const Host::Ref<StealthNode>& node) const {
    if (node != Start && node != End) {
        throw Host::ArgumentException("This path doesn't contain the specified node.");
    }
    return node == Start ? End : Start;
}

glm::vec3 StealthPath::FindNearestPosition(const glm::vec3& position) const {
    const glm::vec3 start = Start->Position();
    const glm::vec3 way = End->Position() - start;
    const glm::vec3 direction = Host::Normalised(way);
    // The clamp keeps the result on the segment. From (0, 0, 0) to (4, 0, 0), the position (6, 0,
    // 3) projects to 6, is clamped to 4 and gives the end (4, 0, 0).
    return start + direction * Host::Clamp(glm::dot(position - start, direction), 0, glm::length(way));
}

const StealthSavedPath::PathPoints& StealthSavedPath::GetPoints(int startIndex, int goalIndex) const {
    // Static, because the caller gets a reference to it that outlives this call.
    static const PathPoints none;
    const auto start = std::ranges::find(m_nodes, startIndex, &StartNode::Index);
    if (start == m_nodes.end()) {
        return none;
    }
    const auto chain = std::ranges::find(start->PointsArray, goalIndex, &PathPoints::GoalIndex);
    return chain == start->PointsArray.end() ? none : *chain;
}

// ---- The finders ----

std::span<const glm::vec3> StealthPathFinder::GetPath(const glm::vec3& start, const glm::vec3& goal) const {
    glm::vec3 onSegment(0);
    const auto segment = FindNearestPath(start, onSegment);
    const int goalIndex = FindNearestNodeIndex(goal);
    if (!segment || goalIndex < 0) {
        return {};
    }
    // Must return a reference: `GetPath` hands out a span of these points, and a copy would be
    // gone by then.
    const auto chainFrom = [&](const Host::Ref<StealthNode>& node) -> const auto& {
        return m_path->GetPoints(static_cast<int>(std::ranges::find(m_nodeList, node) - m_nodeList.begin()), goalIndex);
    };
    const auto& fromStart = chainFrom(segment->Start);
    const auto& fromEnd = chainFrom(segment->End);
    // Emptiness is tested before length, since a missing chain has a length of 0 and would win.
    // Lengths 5 and 7 choose the start, and 5 and 5 the end. When both are missing, the result is
    // empty.
    const bool isStartBetter =
        fromEnd.Points.empty() || (!fromStart.Points.empty() && fromStart.Length < fromEnd.Length);
    return isStartBetter ? fromStart.Points : fromEnd.Points;
}

Host::Ref<StealthPath> StealthPathFinder::FindNearestPath(const glm::vec3& position, glm::vec3& nearestPosition) const {
    const int index =
        IndexOfNearest(m_pathList, position, [&](const auto& path) { return path->FindNearestPosition(position); });
    if (index < 0) {
        return nullptr;
    }
    const auto& path = m_pathList[static_cast<std::size_t>(index)];
    nearestPosition = path->FindNearestPosition(position);
    return path;
}

int StealthPathFinder::FindNearestNodeIndex(const glm::vec3& position) const {
    return IndexOfNearest(m_nodeList, position, [](const auto& node) { return node->Position(); });
}

std::span<const glm::vec3> BasementStealthPathFinder::GetPath(const glm::vec3& start, const glm::vec3& end) const {
    return (m_isFirstHalf ? m_pathFinderBeforeObstacleBroken : m_pathFinderAfterObstacleBroken)->GetPath(start, end);
}

}  // namespace Fennic::Solvane::Stealth
