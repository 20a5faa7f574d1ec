// The two simple teleport targets. Each applies to the colliders on its object and on all child objects, so a floor
// needs its own object, separate from the walls:
//
//     { "$name": "Floor", "$layer": "Environment",
//       "$components": [ { "$type": "Collider", "m_size": [6, 0.2, 9] }, { "$type": "TeleportableCollider" } ] }
#pragma once

#include "engine/player/teleport/ITeleportTarget.h"
#include "host/objects/Component.h"

namespace Fennic::Velin {

/// A target on which the player lands exactly at the hit. It does not change his rotation.
class BaseTeleportCollider : public Host::Component, public ITeleportTarget {
    HOST_TYPE(BaseTeleportCollider, Host::Component)

public:
    bool IsShowAsSnap() const final { return false; }
    bool IsReticleShow() const final { return IsValid(); }
    const std::string& ObjectName() const final { return Component::ObjectName(); }
    bool CheckValidTeleportPoint(const Host::RayHit& /*hit*/) const final { return IsValid(); }
    glm::vec3 FindTeleportPosition(const Host::RayHit& hit) const final;
    glm::quat FindTeleportRotation(const Host::RayHit& hit, const glm::quat& teleportRotation) const final;
    glm::vec3 FindReticleNormal(const Host::RayHit& hit) const final;
    void EmitTeleportEvent(const glm::vec3& /*position*/) final {}
};

/// Ground on which the player may land anywhere.
class TeleportableCollider final : public BaseTeleportCollider {
    HOST_TYPE(TeleportableCollider, BaseTeleportCollider, HOST_FIELD(m_isLocked), HOST_FIELD(m_visualTeleport),
              HOST_OPERATION(SetIsLocked))

public:
    bool IsValid() const override { return true; }
    bool IsLocked() const override { return m_isLocked; }
    void SetIsLocked(bool isLocked) { m_isLocked = isLocked; }
    Host::Ref<BaseVisualTeleport> Visual() const override { return m_visualTeleport; }

protected:
    void OnCreated() override { FollowTeleportMode(*this); }

private:
    bool m_isLocked = false;
    Host::Ref<BaseVisualTeleport> m_visualTeleport;
};

/// Stops the arc, even if its collider is a trigger. The player cannot land on it, but he lands in front of it if there
/// is ground.
class TeleportBlockCollider final : public BaseTeleportCollider {
    HOST_TYPE(TeleportBlockCollider, BaseTeleportCollider)

public:
    bool IsValid() const override { return false; }
    bool IsLocked() const override { return false; }
    Host::Ref<BaseVisualTeleport> Visual() const override { return {}; }
};

}  // namespace Fennic::Velin
