/*
 * Casts one ray down through the object, picks the surface hit nearest to the object's own
 * position, and shifts the whole object so that its ring rests there.
 */
#include "game/devices/facility/Destination.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane {

using Velin::VelinManager;

void Destination::OnStarted() {
    FixPosition();
    if (VelinManager::HasInstance()) {
        VelinManager::Sequence()->OnFirstProcessStartedAsObservable().Subscribe([this] { FixPosition(); }).AddTo(this);
    }
}

void Destination::FixPosition() {
    if (!IsPositionFix) {
        return;
    }
    constexpr float RayLength = 3;  // metres
    const glm::vec3 position = Place()->Position();
    const glm::vec3 up = Place()->Up();
    std::array<Host::RayHit, 8> buffer;
    // At most eight hits fit the buffer, and only those are compared.
    const auto hits = std::span(buffer).first(
        Host::Physics::CastAll({position + up, -up}, RayLength, buffer, {Host::Layers::Mask({"Environment"})}));
    if (hits.empty()) {
        return;
    }
    const auto nearest =
        std::ranges::min_element(hits, {}, [&](const Host::RayHit& hit) { return glm::distance(hit.point, position); });
    // The shift is measured from the ring, so the ring may sit off the object's origin. With the
    // ring at height 1.5, the floor at 1 and a RingHeight of 0.02, the object moves down by 0.48.
    Place()->Translate(nearest->point - Ring->Place()->Position() + up * RingHeight, Host::Space::World);
}

}  // namespace Fennic::Solvane
