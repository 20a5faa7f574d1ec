// The interface through which a guard walks. It moves him, but never turns him.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Stealth {

class BaseEnemyMovement : public Host::Component {
    HOST_TYPE(BaseEnemyMovement, Host::Component)

public:
    /// True when he has arrived, and when he has nowhere to go.
    virtual bool IsTargetInClose() const = 0;

    /// The walking speed, in metres per second.
    virtual float Speed() const = 0;
    virtual void SetSpeed(float speed) = 0;
    virtual glm::vec3 AgentVelocity() const = 0;

    /// The distance in metres at which his target counts as reached.
    virtual float StoppingDistance() const = 0;
    virtual void SetStoppingDistance(float distance) = 0;

    /// Whether he is stopped. A stopped guard stands still at once, but keeps his path.
    virtual bool IsAgentStop() const = 0;
    virtual void SetIsAgentStop(bool isStopped) = 0;

    /// Moves him to another place at once.
    virtual void SetPositionAndRotation(const glm::vec3& position, const glm::quat& rotation) = 0;
    void SetPositionAndRotation(const Host::Transform& place) {
        SetPositionAndRotation(place.Position(), place.Rotation());
    }

    virtual void SetTargetPosition(const glm::vec3& position) = 0;
    virtual void ClearPath() = 0;
};

}  // namespace Fennic::Solvane::Stealth
