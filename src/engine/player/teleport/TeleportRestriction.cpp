/*
 * Tests points against teleport zones and finds where a line crosses into one. The box works on
 * fixed bounds, while the collider zone asks a live collider each time and so first checks that it
 * is still there and enabled. The token only reports the end of a registration to its subscribers.
 */
#include "engine/player/teleport/TeleportRestriction.h"

#include "foundation/math/Vector3Extension.h"
#include "host/base/Math.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

#include <fmt/format.h>

namespace Fennic::Velin {

// ---- ParamTeleportRestrictionAABB ----

std::optional<glm::vec3> ParamTeleportRestrictionAABB::CalculateBorder(const glm::vec3& front,
                                                                       const glm::vec3& back) const {
    // The direction has length 1, so the result of `Enter` is a distance along the line. From z =
    // 5 towards z = 0, a box that ends at z = 2 gives 3, and thus the point at z = 2.
    const Host::Ray ray{front, Host::Normalised(back - front)};
    return m_bounds.Enter(ray).transform([&](float distance) { return ray.At(distance); });
}

std::string ParamTeleportRestrictionAABB::ToString() const {
    return fmt::format("TeleportRestriction AABB ({} - {})", Vector3Extension::ToText(m_bounds.low),
                       Vector3Extension::ToText(m_bounds.high));
}

// ---- ParamTeleportRestrictionCollider ----

bool ParamTeleportRestrictionCollider::IsOn() const {
    return m_collider && m_collider->IsActiveAndEnabled();
}

bool ParamTeleportRestrictionCollider::IsPointInRestriction(const glm::vec3& position) const {
    // A point inside is its own closest point. Outside, the closest point lies on the surface and
    // differs.
    return IsOn() && m_collider->ClosestPoint(position) == position;
}

std::optional<glm::vec3> ParamTeleportRestrictionCollider::CalculateBorder(const glm::vec3& front,
                                                                           const glm::vec3& back) const {
    if (!IsOn()) {
        return std::nullopt;
    }
    return m_collider->Cast({front, Host::Normalised(back - front)}, glm::distance(front, back))
        .transform([](const Host::RayHit& hit) { return hit.point; });
}

std::string ParamTeleportRestrictionCollider::ToString() const {
    return fmt::format("TeleportRestriction Collider ({})", m_collider ? m_collider->ObjectName() : "(MISSING)");
}

// ---- TeleportRestrictionToken ----

void TeleportRestrictionToken::Dispose() {
    // The flag is set before the signal fires, so a subscriber that calls `Dispose` again does not
    // fire it twice.
    if (!std::exchange(m_isDisposed, true)) {
        m_subjectOnDisposed.Fire();
    }
}

}  // namespace Fennic::Velin
