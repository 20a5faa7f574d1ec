// The interface of everything that the player can teleport onto. When the teleport arc strikes a collider, the target
// on the collider's object or on its nearest parent decides. The player cannot land on a collider without a target. A
// trigger without a target does not stop the arc.
//
// | component               | the player lands                                       |
// |-------------------------|--------------------------------------------------------|
// | `TeleportableCollider`  | where the arc strikes                                  |
// | `EntityTeleportArea`    | where the arc strikes, if he can see the area          |
// | `EntityTeleportPoint`   | at the point itself, if he can see it                  |
// | `TeleportBlockCollider` | never                                                  |
#pragma once

#include "host/objects/Ref.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

namespace Host {
class Component;
struct RayHit;
}  // namespace Host

namespace Fennic::Velin {

class BaseVisualTeleport;

class ITeleportTarget {
public:
    virtual ~ITeleportTarget() = default;

    /// Whether the player can land on this target at all.
    virtual bool IsValid() const = 0;

    /// Whether the target is locked. The player can aim at a locked target and sees that it is locked, but cannot
    /// teleport.
    virtual bool IsLocked() const = 0;

    /// Whether the drawn arc bends to the landing position.
    virtual bool IsShowAsSnap() const = 0;

    /// Whether arc and reticle are shown while the player aims at it.
    virtual bool IsReticleShow() const = 0;

    virtual const std::string& ObjectName() const = 0;

    /// The marker that lights up while the player aims at it. May be empty.
    virtual Host::Ref<BaseVisualTeleport> Visual() const = 0;

    /// Whether the player can land on the target when the arc strikes it at `hit`.
    virtual bool CheckValidTeleportPoint(const Host::RayHit& hit) const = 0;

    virtual glm::vec3 FindTeleportPosition(const Host::RayHit& hit) const = 0;

    /// Returns the player's rotation on arrival. `teleportRotation` is the one that he has if the target does not
    /// change it.
    virtual glm::quat FindTeleportRotation(const Host::RayHit& hit, const glm::quat& teleportRotation) const = 0;

    /// Returns the up direction of the reticle's pointer.
    virtual glm::vec3 FindReticleNormal(const Host::RayHit& hit) const = 0;

    /// Called at the end of each teleport onto this target.
    virtual void EmitTeleportEvent(const glm::vec3& position) = 0;

protected:
    /// Shows the marker whenever the player aims. `self` is the target's own component, whose destruction ends this.
    void FollowTeleportMode(Host::Component& self);
};

}  // namespace Fennic::Velin
