// The renderer addon of a window that shows one sprite. The entity's alpha only switches that sprite on and off.
//
//     {"$type": "EntityAddonRendererWindow", "_spriteRenderer": "#picture", "_interactCollider": "#picture"}
#pragma once

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/base/Color.h"

namespace Host {
class Collider;
class Sprite;
class SpriteVisual;
}  // namespace Host

namespace Fennic::Velin {

class EntityAddonRendererWindow : public BaseEntityAddonRenderer {
    HOST_TYPE(EntityAddonRendererWindow, BaseEntityAddonRenderer, HOST_FIELD(_spriteRenderer),
              HOST_FIELD(_interactCollider), HOST_FIELD(_materialSprite), HOST_OPERATION(SetSprite),
              HOST_OPERATION(SetAlpha), HOST_OPERATION(SetBaseColor), HOST_OPERATION(SetBorderColor))

public:
    bool IsCloneMaterials() const override { return true; }
    bool IsUseDither() const override { return false; }
    const Renderers& TargetRenderers() const override;

    /// Shows the sprite, and fits the collider to it. An empty one shows nothing, and leaves the collider as it is.
    void SetSprite(const Host::Ref<Host::Sprite>& sprite);

    /// These change the authored `_materialSprite` itself, and so everything that is drawn with it. The window's own
    /// sprite does not change, because it is drawn with a managed copy.
    void SetAlpha(float alpha);
    void SetBaseColor(const Host::Color& color);
    void SetBorderColor(const Host::Color& color);

protected:
    void OnEntityReset() override { SetSprite(nullptr); }
    void OnEntityDestroyed() override {}

private:
    Host::Ref<Host::SpriteVisual> _spriteRenderer;
    Host::Ref<Host::Collider> _interactCollider;  // a box; may be empty
    Host::Ref<Host::Material> _materialSprite;
    mutable Renderers _renderers;  // created on the first call
};

}  // namespace Fennic::Velin
