// The legs of a guard, as he drives them. They walk, but never turn him.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Stealth {

class BaseEnemyMovement : public Host::Component {
    HOST_TYPE(BaseEnemyMovement, Host::Component)

public:
    /// True when he has arrived, and when he has nowhere to go.
    virtual bool IsTargetInClose() const = 0;

    /// In metres per second.
    virtual float Speed() const = 0;
    virtual void SetSpeed(float speed) = 0;
    virtual glm::vec3 AgentVelocity() const = 0;

    /// He has reached what is no farther than this, in metres.
    virtual float StoppingDistance() const = 0;
    virtual void SetStoppingDistance(float distance) = 0;

    /// Stopped, he stands at once and keeps his way.
    virtual bool IsAgentStop() const = 0;
    virtual void SetIsAgentStop(bool isStopped) = 0;

    /// Puts him somewhere else.
    virtual void SetPositionAndRotation(const glm::vec3& position, const glm::quat& rotation) = 0;
    void SetPositionAndRotation(const Host::Transform& place) {
        SetPositionAndRotation(place.Position(), place.Rotation());
    }

    virtual void SetTargetPosition(const glm::vec3& position) = 0;
    virtual void ClearPath() = 0;
};

}  // namespace Fennic::Solvane::Stealth
