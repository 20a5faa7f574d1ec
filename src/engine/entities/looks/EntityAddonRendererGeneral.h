// The renderer addon for props, and for everything else that is neither a character nor a window:
//
//     {"$type": "EntityProp", "m_spawnOnStart": true},
//     {"$type": "EntityAddonRendererGeneral", "_targetRederers": ["#crate"]}
#pragma once

#include "engine/entities/looks/BaseEntityAddonRenderer.h"

namespace Fennic::Velin {

class EntityAddonRendererGeneral : public BaseEntityAddonListRenderer {
    HOST_TYPE(EntityAddonRendererGeneral, BaseEntityAddonListRenderer, HOST_FIELD(_isCloneMaterials))

public:
    bool IsCloneMaterials() const override { return _isCloneMaterials; }
    bool IsUseDither() const override { return _isCloneMaterials; }

protected:
    /// The render modes are not told, because whatever they run ends with the addon.
    void OnEntityDestroyed() override {}

private:
    bool _isCloneMaterials = true;
};

}  // namespace Fennic::Velin
