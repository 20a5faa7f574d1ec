// Components that put a thing back where it belongs: two of them by themselves, soon after it was let go, and one on
// request. They only move it. A thing that they bring back should have a kinematic body or none, or it falls on.
#pragma once

#include "host/interaction/Interactable.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Interaction {

class IPositionRespawner {
public:
    virtual ~IPositionRespawner() = default;
    virtual void Respawn() = 0;
};

/// Respawns its object once no hand and no socket has held it for `m_delaySeconds`. What was never held stays.
class BaseReleaseRespawner : public Host::Component, public IPositionRespawner {
    HOST_TYPE(BaseReleaseRespawner, Host::Component, HOST_FIELD(m_interactable), HOST_FIELD(m_enable),
              HOST_FIELD(m_delaySeconds), HOST_OPERATION(Respawn), HOST_OPERATION(SetRespawnEnable))

public:
    /// Does nothing while respawning is off.
    void Respawn() final;
    void SetRespawnEnable(bool isEnabled) { m_enable = isEnabled; }

protected:
    virtual void PutBack() = 0;

    void OnCreated() override;
    void OnLateFrame() override;

private:
    Host::Ref<Host::Interactable> m_interactable;  // the one on its own object when none is set
    bool m_enable = true;
    float m_delaySeconds = 0.05f;
    std::optional<float> m_time;  // seconds until it respawns
};

/// Back to the pose below its parent that it had at first.
class LocalPositionRespawner final : public BaseReleaseRespawner {
    HOST_TYPE(LocalPositionRespawner, BaseReleaseRespawner)

protected:
    void OnCreated() override;
    void PutBack() override { Place()->SetLocalPose(m_defaultLocalPose); }

private:
    Host::Pose m_defaultLocalPose;
};

/// Back to a pose in the world: the one that it had at first, unless another was set.
class OriginPositionRespawner final : public BaseReleaseRespawner {
    HOST_TYPE(OriginPositionRespawner, BaseReleaseRespawner, HOST_OPERATION(SetRespawnPoint))

public:
    /// From now on it returns to where it is at the moment.
    void SetRespawnPoint() { m_pose = Place()->GetPose(); }

protected:
    void OnCreated() override;
    void PutBack() override { Place()->SetPose(m_pose); }

private:
    Host::Pose m_pose;
};

/// Moves a target to a marker on request.
class SimplePositionRespawner final : public Host::Component, public IPositionRespawner {
    HOST_TYPE(SimplePositionRespawner, Host::Component, HOST_FIELD(m_respawnTarget), HOST_FIELD(m_respawnPoint),
              HOST_OPERATION(Respawn))

public:
    void Respawn() override;

private:
    Host::Ref<Host::Transform> m_respawnTarget;
    Host::Ref<Host::Transform> m_respawnPoint;
};

}  // namespace Fennic::Solvane::Interaction
