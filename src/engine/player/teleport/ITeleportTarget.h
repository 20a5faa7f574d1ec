// What the player can teleport onto. The arc asks the first target on the collider that it strikes, or on an object
// above that collider. A collider without a target is no place to land, and a trigger without one lets the arc through.
//
// | component               | the player lands                                       |
// |-------------------------|--------------------------------------------------------|
// | `TeleportableCollider`  | where the arc strikes                                  |
// | `EntityTeleportArea`    | there too, if he can see it; it comes, goes and tells  |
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

    /// Whether it may be landed on at all.
    virtual bool IsValid() const = 0;

    /// A locked target can be aimed at and is shown as locked, but refuses the teleport.
    virtual bool IsLocked() const = 0;

    /// Whether the arc bends to the landing position.
    virtual bool IsShowAsSnap() const = 0;

    /// Whether arc and reticle are shown while the player aims at it.
    virtual bool IsReticleShow() const = 0;

    virtual const std::string& ObjectName() const = 0;

    /// The marker that lights up while the player aims at it. May be empty.
    virtual Host::Ref<BaseVisualTeleport> Visual() const = 0;

    /// Whether this hit on it will do.
    virtual bool CheckValidTeleportPoint(const Host::RayHit& hit) const = 0;

    virtual glm::vec3 FindTeleportPosition(const Host::RayHit& hit) const = 0;

    /// Returns where the player faces on arrival, who would like to face along `teleportRotation`.
    virtual glm::quat FindTeleportRotation(const Host::RayHit& hit, const glm::quat& teleportRotation) const = 0;

    /// Returns the up direction of the reticle's pointer.
    virtual glm::vec3 FindReticleNormal(const Host::RayHit& hit) const = 0;

    /// Called at the end of a teleport onto it.
    virtual void EmitTeleportEvent(const glm::vec3& position) = 0;

protected:
    /// Shows the target's marker whenever the player aims, for as long as `self`, the target's component, lives.
    void FollowTeleportMode(Host::Component& self);
};

/// A component beside a trigger collider that a fade-and-warp must not jump over: the player lands where his way meets
/// the trigger. A glide needs no stopper, as it passes through the trigger.
class ITeleportStopper {
public:
    virtual ~ITeleportStopper() = default;
    virtual bool IsTeleportStopper() const = 0;
};

}  // namespace Fennic::Velin
