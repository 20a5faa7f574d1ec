// Components that put a thing back where it belongs, at rest: two of them by themselves, soon after it was let go, and
// one on request.
#pragma once

#include "host/frame/PlayTime.h"
#include "host/interaction/Interactable.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Interaction {

class IPositionRespawner {
public:
    virtual ~IPositionRespawner() = default;
    virtual void Respawn() = 0;
};

/// Respawns its object once no hand and no socket has held it for `m_delaySeconds`. An object that was never held stays
/// where it is.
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
    Host::Ref<Host::Interactable> m_interactable;  // if not set, the one on the same object
    bool m_enable = true;
    float m_delaySeconds = 0.05f;
    Host::PlayTime m_playTime;
    std::optional<float> m_time;  // seconds until it respawns
};

/// Returns its object to the pose that it had at creation, relative to its parent.
class LocalPositionRespawner final : public BaseReleaseRespawner {
    HOST_TYPE(LocalPositionRespawner, BaseReleaseRespawner)

protected:
    void OnCreated() override;
    void PutBack() override { Place()->SetLocalPose(m_defaultLocalPose); }

private:
    Host::Pose m_defaultLocalPose;
};

/// Returns its object to a pose in world space: the one that it had at creation, or the one set by `SetRespawnPoint`.
class OriginPositionRespawner final : public BaseReleaseRespawner {
    HOST_TYPE(OriginPositionRespawner, BaseReleaseRespawner, HOST_OPERATION(SetRespawnPoint))

public:
    /// Makes the object's current pose the one to which it returns.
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
