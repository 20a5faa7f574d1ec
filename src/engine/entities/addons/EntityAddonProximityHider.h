// Fades an entity out as the player's head comes close, so that it never fills his view:
//
//     { "$type": "EntityAddonProximityHider", "m_distanceProximity": 0.4 }
//
// With the defaults the entity is invisible within 0.125 m, has half its alpha at 0.25 m, and is not changed beyond
// that. The fade is drawn by the entity's renderer addon.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

#include <memory>

namespace Fennic::Velin {

class EntityAddonProximityHider final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonProximityHider, BaseEntityAddon, HOST_FIELD(m_targetOverride), HOST_FIELD(m_targetOffset),
              HOST_FIELD(m_distanceProximity), HOST_FIELD(m_alphaProximity), HOST_FIELD(m_distanceOverlap),
              HOST_FIELD(m_alphaOverlap))

public:
    /// The transform to which the distance is measured: the authored one, else the entity's own.
    Host::Ref<Host::Transform> Target() const { return m_targetOverride ? m_targetOverride : Place(); }

private:
    void OnAwake() override;
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}
    void OnFrame() override;

    float AlphaAt(float distance) const;

    Host::Ref<Host::Transform> m_targetOverride;
    glm::vec3 m_targetOffset{0};        // in the target's space
    float m_distanceProximity = 0.25f;  // metres; the fade begins here
    float m_alphaProximity = 0.5f;      // with this factor
    float m_distanceOverlap = 0.125f;   // metres; the fade ends here
    float m_alphaOverlap = 0;           // with this factor

    std::shared_ptr<FloatMultiplyBlendElement> m_alphaConteiner;
};

}  // namespace Fennic::Velin
