/*
 * Turns the pointer's position into a ray from the camera to its far distance, and appends a hit
 * for each collider found. Without a camera on the object it adds nothing.
 */
#include "host/pointer/ColliderCaster.h"

#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/picture/Camera.h"

namespace Host {

void ColliderCaster::Cast(const PointerRecord& record, std::vector<PointerHit>& hits) {
    const Ref<Camera> camera = Self()->Get<Camera>();
    if (!camera) {
        return;
    }
    const glm::vec3 eye = Place()->Position();
    const glm::vec3 end = camera->ScreenToWorld(record.position, camera->Far());
    // The size of the buffer is the limit for the query, and a negative limit counts as 0. As a
    // member, the buffer is reused by later casts.
    m_hits.resize(static_cast<std::size_t>(std::max(m_hitLimit, 0)));
    const int count =
        Physics::CastAll({eye, end - eye}, glm::distance(eye, end), m_hits, {.layers = m_eventMask & camera->Mask()});
    for (const RayHit& hit : std::span(m_hits).first(static_cast<std::size_t>(count))) {
        hits.push_back(
            {.object = hit.collider->Self(), .position = hit.point, .normal = hit.normal, .distance = hit.distance});
    }
}

}  // namespace Host
