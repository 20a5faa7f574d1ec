// Walks a guard along the chain of points that a path finder gives, and from its end straight to the goal. The
// `PathWalker` gets one point at a time.
#pragma once

#include "game/stealth_npc/stealth/ways/BaseEnemyMovement.h"

namespace Host {
class PathWalker;
}

namespace Fennic::Solvane::Stealth {

class BaseStealthPathFinder;

class EnemyMovement final : public BaseEnemyMovement {
    HOST_TYPE(EnemyMovement, BaseEnemyMovement, HOST_FIELD(m_nmAgent), HOST_FIELD(m_pathFinder))

public:
    bool IsTargetInClose() const override;
    float Speed() const override;
    void SetSpeed(float speed) override;
    glm::vec3 AgentVelocity() const override;
    float StoppingDistance() const override;
    void SetStoppingDistance(float distance) override;
    bool IsAgentStop() const override;
    void SetIsAgentStop(bool isStopped) override;

    /// Both also forget the last goal.
    using BaseEnemyMovement::SetPositionAndRotation;
    void SetPositionAndRotation(const glm::vec3& position, const glm::quat& rotation) override;
    void SetPosition(const glm::vec3& position);

    /// A goal within the stopping distance of the last one changes nothing, even after `ClearPath`.
    void SetTargetPosition(const glm::vec3& position) override;
    void ClearPath() override;

private:
    void OnStarted() override;
    void OnFrame() override;

    bool IsWithinStoppingDistance(const glm::vec3& one, const glm::vec3& other) const;
    void HeadForCurrentPoint();

    Host::Ref<Host::PathWalker> m_nmAgent;
    Host::Ref<BaseStealthPathFinder> m_pathFinder;

    std::vector<glm::vec3> m_currentPath;
    std::size_t m_currentIndex = 0;  // the point that he walks to; the path's size means the goal
    std::optional<glm::vec3> m_goalPosition;
};

}  // namespace Fennic::Solvane::Stealth
