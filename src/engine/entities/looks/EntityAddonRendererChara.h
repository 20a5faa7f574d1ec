// The renderer addon of characters. It takes their texture and tint from each new background, so that they fit its
// light, and passes both on to the addons of their separate parts:
//
//     {"$type": "EntityAddonRendererChara", "_targetRederers": ["#body"], "_subAddons": ["#hat"],
//      "m_textures": ["People/Coat", "People/CoatDay", "People/CoatEvening"]}
#pragma once

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/base/Color.h"

namespace Host {
class Texture;
}

namespace Fennic::Velin {

class ObjBackground;

class EntityAddonRendererChara : public BaseEntityAddonListRenderer {
    HOST_TYPE(EntityAddonRendererChara, BaseEntityAddonListRenderer, HOST_FIELD(m_isCloneMaterial),
              HOST_FIELD(_subAddons), HOST_FIELD(m_textures), HOST_OPERATION(SetTexture), HOST_OPERATION(SetColor))

public:
    bool IsCloneMaterials() const override { return m_isCloneMaterial; }
    bool IsUseDither() const override { return true; }

    /// Sets the main texture of all managed materials, here and in the sub-addons. Does nothing, for the sub-addons
    /// either, if this addon has no texture of that type or no managed materials.
    void SetTexture(ObjectTextureType type);

    /// Tints all managed materials, here and in the sub-addons. Does nothing, for the sub-addons either, if this addon
    /// has no managed materials.
    void SetColor(const Host::Color& color);

    /// Applies the texture type and the tint of `bg`. Uses `Normal` and white if `bg` does not set them or is empty.
    void SetBackgroundParameter(const Host::Ref<ObjBackground>& bg);

protected:
    void OnAwakeSecondary() override;
    void OnEntityReset() override;

private:
    void FollowBackgrounds();

    bool m_isCloneMaterial = true;
    std::vector<Host::Ref<EntityAddonRendererChara>> _subAddons;
    std::vector<Host::Ref<Host::Texture>> m_textures;  // indexed by `ObjectTextureType`
};

}  // namespace Fennic::Velin
