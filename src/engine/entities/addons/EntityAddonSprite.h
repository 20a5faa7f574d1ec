// Swaps and tints the sprites of an entity, and keeps the box collider beside each one as large as its picture:
//
//     { "$type": "EntityAddonSprite", "m_spriteRenderers": ["#photo", "#frame"] }
//
// A reset brings the authored sprites back, but not their colours. An index outside the list throws
// `ArgumentOutOfRangeException`.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"
#include "host/base/Color.h"

#include <vector>

namespace Host {
class Sprite;
class SpriteVisual;
}  // namespace Host

namespace Fennic::Velin {

class EntityAddonSprite final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonSprite, BaseEntityAddon, HOST_FIELD(m_spriteRenderers), HOST_OPERATION(AdjustCollider))

public:
    /// Shows a sprite, and fits the collider to it. An empty sprite shows nothing, and sets the collider's size to
    /// zero.
    void SetSprite(int targetIndex, const Host::Ref<Host::Sprite>& sprite);
    void SetColorTint(int targetIndex, const Host::Color& color);

    /// Fits the box collider on the renderer's object to its sprite. Other shapes are left alone.
    void AdjustCollider(int targetIndex);

private:
    void OnAwake() override;
    void OnEntityReset() override;
    void OnEntityDestroyed() override {}

    std::vector<Host::Ref<Host::SpriteVisual>> m_spriteRenderers;
    std::vector<Host::Ref<Host::Sprite>> m_defaultSprites;  // one for each renderer
};

}  // namespace Fennic::Velin
