// Finds the colliders under a pointer, triggers included, by a ray from the camera on the same object. The ray ends at
// the camera's far distance. The camera may be switched off.
#pragma once

#include "host/objects/Layers.h"
#include "host/physics/Queries.h"
#include "host/pointer/PointerCaster.h"

namespace Host {

class ColliderCaster final : public PointerCaster {
    HOST_TYPE(ColliderCaster, PointerCaster, HOST_FIELD(m_eventMask), HOST_FIELD(m_hitLimit))

public:
    void Cast(const PointerRecord& record, std::vector<PointerHit>& hits) override;

    /// The layers whose colliders are hit, one bit each. Layers that the camera does not draw are never hit.
    void SetEventMask(std::uint32_t mask) { m_eventMask.bits = mask; }

private:
    LayerMask m_eventMask;
    int m_hitLimit = 100;  // for each cast; if there are more, the nearest are kept
    std::vector<RayHit> m_hits;
};

}  // namespace Host
