/*
 * Answers for simple targets straight from the ray hit: its point is the landing place, its normal
 * orients the reticle, and the caller's rotation is passed back unchanged.
 */
#include "engine/player/teleport/TeleportColliders.h"

#include "host/physics/Queries.h"

namespace Fennic::Velin {

glm::vec3 BaseTeleportCollider::FindTeleportPosition(const Host::RayHit& hit) const {
    return hit.point;
}

glm::quat BaseTeleportCollider::FindTeleportRotation(const Host::RayHit& /*hit*/,
                                                     const glm::quat& teleportRotation) const {
    return teleportRotation;
}

glm::vec3 BaseTeleportCollider::FindReticleNormal(const Host::RayHit& hit) const {
    return hit.normal;
}

}  // namespace Fennic::Velin
