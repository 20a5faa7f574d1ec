/*
 * Spawns a teleport target on creation and after each reset if `m_spawnOnStart` is set, binds its
 * marker, and answers where and how the player lands on it. Waking runs in a fixed order: spawn,
 * bind and hide the marker, follow the teleport mode, then call the subclass's hook. Areas answer
 * from the hit, whereas points answer from their own transform, wherever the arc struck.
 */
#include "engine/player/teleport/BaseEntityTeleport.h"

#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/teleport/VisualTeleportPoint.h"
#include "host/objects/Transform.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

namespace Fennic::Velin {

// ---- BaseEntityTeleport ----

void BaseEntityTeleport::OnEntityAwake() {
    InitTeleport();
    if (const auto visual = Visual()) {
        visual->Initialize(this);
    }
    FollowTeleportMode(*this);
    OnEntityTeleportAwake();
}

// Every entity despawns at a reset. This handler comes after that one, so the target is back afterwards.
void BaseEntityTeleport::OnEntityLateInitialize() {
    OnResetAsObservable().Subscribe([this] { InitTeleport(); }).AddTo(this);
}

void BaseEntityTeleport::InitTeleport() {
    // If the flag is off, the state stays as it is: nothing is hidden or despawned.
    if (m_spawnOnStart) {
        SetIsShowRequested(true);
        Spawn();
    }
}

void BaseEntityTeleport::InteranlSetInitialSpawnFlag(bool targetFlag, bool /*changeImmediately*/) {
    m_spawnOnStart = targetFlag;
}

Host::Observable<glm::vec3> BaseEntityTeleport::OnTeleportedAsObservable() {
    return m_eventOnTeleported.AsObservable().TakeUntilDestroyed(this);
}

bool BaseEntityTeleport::CheckValidTeleportPoint(const Host::RayHit& hit) const {
    const glm::vec3 head = TrackingSpace::Head().Position();
    // The line stays at head height, so an obstacle that ends below it does not block. With the
    // head at (0, 1.7, 0) and the collider's object at (3, 0, 4), it runs to (3, 1.7, 4).
    const glm::vec3 sight = PlayerMath::Flat(hit.collider->Place()->Position() - head);
    return !Host::Physics::IsBlocked(head, head + sight, {EnvironmentLayers(), Host::Physics::Triggers::Ignore});
}

// ---- EntityTeleportArea ----

glm::vec3 EntityTeleportArea::FindTeleportPosition(const Host::RayHit& hit) const {
    return hit.point;
}

glm::quat EntityTeleportArea::FindTeleportRotation(const Host::RayHit& /*hit*/,
                                                   const glm::quat& teleportRotation) const {
    return teleportRotation;
}

glm::vec3 EntityTeleportArea::FindReticleNormal(const Host::RayHit& hit) const {
    return hit.normal;
}

// ---- EntityTeleportPoint ----

Host::Ref<BaseVisualTeleport> EntityTeleportPoint::Visual() const {
    return m_visualPoint;
}

glm::vec3 EntityTeleportPoint::FindTeleportPosition(const Host::RayHit& /*hit*/) const {
    return Place()->Position();
}

glm::quat EntityTeleportPoint::FindTeleportRotation(const Host::RayHit& /*hit*/,
                                                    const glm::quat& teleportRotation) const {
    // Without the snap, the point fixes only his place.
    return m_snapRotation ? Place()->Rotation() : teleportRotation;
}

glm::vec3 EntityTeleportPoint::FindReticleNormal(const Host::RayHit& /*hit*/) const {
    return Place()->Up();
}

}  // namespace Fennic::Velin
