// The path finding of the guards. Nothing is searched while the game runs: a stage has a graph of nodes and straight
// segments, and a table with the ready-made chain of points from every node to every other.
//
//     { "$type": "StealthPathFinder", "m_nodeList": ["#gate", "#shed"], "m_pathList": ["#gateToShed"], "m_path": "Yard/Paths" }
//
// The table is written by hand. Its node numbers are indices of `m_nodeList`. A node's chain to itself is its one
// point. The fields that are marked as unused exist for a tool that would compute the table.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::Stealth {

class StealthPath;

class StealthNode final : public Host::Component {
    HOST_TYPE(StealthNode, Host::Component, HOST_FIELD(ThisTransform), HOST_FIELD(Pathes), HOST_FIELD(Parent))

public:
    glm::vec3 Position() const;
    void Reset() { ThisTransform = Place(); }
    void Clear() { Parent = nullptr; }

    Host::Ref<Host::Transform> ThisTransform;    // the node's position; when empty, that of its own object
    std::vector<Host::Ref<StealthPath>> Pathes;  // the segments that touch it; unused
    Host::Ref<StealthNode> Parent;               // unused
};

/// A straight segment between two nodes.
class StealthPath final : public Host::Component {
    HOST_TYPE(StealthPath, Host::Component, HOST_FIELD(Start), HOST_FIELD(End), HOST_FIELD(IsPassable),
              HOST_FIELD(Checked))

public:
    /// Throws `ArgumentException` for a node that is neither end.
    Host::Ref<StealthNode> GetOtherNode(const Host::Ref<StealthNode>& node) const;

    /// Returns the point of the segment that is nearest to `position`.
    glm::vec3 FindNearestPosition(const glm::vec3& position) const;

    void Clear() { Checked = false; }

    Host::Ref<StealthNode> Start;
    Host::Ref<StealthNode> End;
    bool IsPassable = false;  // unused
    bool Checked = false;     // unused
};

/// The table of chains, an asset.
class StealthSavedPath final : public Host::Object {
    HOST_TYPE(StealthSavedPath, Host::Object, HOST_FIELD(m_nodes))

public:
    struct PathPoints {
        HOST_TYPE(PathPoints, void, HOST_FIELD(GoalIndex), HOST_FIELD(Points), HOST_FIELD(Length))

        int GoalIndex = 0;
        std::vector<glm::vec3> Points;  // in the world, from the start node to the goal node
        float Length = 0;               // in metres
    };

    struct StartNode {
        HOST_TYPE(StartNode, void, HOST_FIELD(Index), HOST_FIELD(PointsArray))

        int Index = 0;
        std::vector<PathPoints> PointsArray;
    };

    /// Returns a chain without points when the table has none.
    const PathPoints& GetPoints(int startIndex, int goalIndex) const;

    void SetPathContainer(std::vector<StartNode> nodes) { m_nodes = std::move(nodes); }

private:
    std::vector<StartNode> m_nodes;
};

class BaseStealthPathFinder : public Host::Component {
    HOST_TYPE(BaseStealthPathFinder, Host::Component)

public:
    /// Returns the points to walk along, or none. They belong to the table, so copy what is to be kept.
    virtual std::span<const glm::vec3> GetPath(const glm::vec3& start, const glm::vec3& end) const = 0;
};

/// Returns the chain of points to the node that is nearest to the goal. It begins at an end of the segment that is
/// nearest to the start: at the end with the shorter chain.
class StealthPathFinder final : public BaseStealthPathFinder {
    HOST_TYPE(StealthPathFinder, BaseStealthPathFinder, HOST_FIELD(m_nodeList), HOST_FIELD(m_pathList),
              HOST_FIELD(m_notPassableList), HOST_FIELD(m_path))

public:
    std::span<const glm::vec3> GetPath(const glm::vec3& start, const glm::vec3& goal) const override;

    /// Return the nearest segment and the index of the nearest node; of equally near ones, the first. If there is none,
    /// they return an empty reference and -1.
    Host::Ref<StealthPath> FindNearestPath(const glm::vec3& position, glm::vec3& nearestPosition) const;
    int FindNearestNodeIndex(const glm::vec3& position) const;

private:
    std::vector<Host::Ref<StealthNode>> m_nodeList;
    std::vector<Host::Ref<StealthPath>> m_pathList;
    std::vector<Host::Ref<StealthPath>> m_notPassableList;  // unused
    Host::Ref<StealthSavedPath> m_path;
};

/// For a stage whose ways change when an obstacle is broken: it asks one of two finders.
class BasementStealthPathFinder final : public BaseStealthPathFinder {
    HOST_TYPE(BasementStealthPathFinder, BaseStealthPathFinder, HOST_FIELD(m_isFirstHalf),
              HOST_FIELD(m_pathFinderBeforeObstacleBroken), HOST_FIELD(m_pathFinderAfterObstacleBroken),
              HOST_OPERATION(SetIsFirstHalf))

public:
    std::span<const glm::vec3> GetPath(const glm::vec3& start, const glm::vec3& end) const override;

    /// True while the obstacle stands.
    bool IsFirstHalf() const { return m_isFirstHalf; }
    void SetIsFirstHalf(bool isFirstHalf) { m_isFirstHalf = isFirstHalf; }

private:
    bool m_isFirstHalf = false;
    Host::Ref<BaseStealthPathFinder> m_pathFinderBeforeObstacleBroken;
    Host::Ref<BaseStealthPathFinder> m_pathFinderAfterObstacleBroken;
};

}  // namespace Fennic::Solvane::Stealth
