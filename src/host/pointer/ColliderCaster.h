// Finds the colliders under a pointer, triggers included, as far as the camera on the same object can see. The camera
// need not be on.
#pragma once

#include "host/objects/Layers.h"
#include "host/physics/Queries.h"
#include "host/pointer/PointerCaster.h"

namespace Host {

class ColliderCaster final : public PointerCaster {
    HOST_TYPE(ColliderCaster, PointerCaster, HOST_FIELD(m_eventMask), HOST_FIELD(m_hitLimit))

public:
    void Cast(const PointerRecord& record, std::vector<PointerHit>& hits) override;

    /// The layers that it looks at, of those that the camera sees.
    std::uint32_t EventMask() const { return m_eventMask; }
    void SetEventMask(std::uint32_t mask) { m_eventMask.bits = mask; }

    /// Only the nearest hits count.
    int HitLimit() const { return m_hitLimit; }
    void SetHitLimit(int limit) { m_hitLimit = limit; }

private:
    LayerMask m_eventMask;
    int m_hitLimit = 100;
    std::vector<RayHit> m_hits;
};

}  // namespace Host
