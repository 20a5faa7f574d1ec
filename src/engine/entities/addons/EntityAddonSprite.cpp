/*
 * Swaps the sprites and tints of listed renderers by index, and fits a box collider beside each
 * renderer to the sprite shown. The sprites found on awake are kept as defaults, and a reset sends
 * them back through `SetSprite`, so the colliders follow.
 */
#include "engine/entities/addons/EntityAddonSprite.h"

#include "foundation/core/GenericListExtention.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/Sprite.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {

using GenericListExtention::At;

void EntityAddonSprite::OnAwake() {
    for (const auto& renderer : m_spriteRenderers) {
        // An empty renderer still adds an entry, which keeps both lists aligned by index.
        m_defaultSprites.push_back(renderer ? renderer->GetSprite() : nullptr);
    }
    // The sprites do not change here, but the colliders are fitted to them from the start.
    OnEntityReset();
}

void EntityAddonSprite::OnEntityReset() {
    for (const auto& [sprite, index] : GenericListExtention::Indexed(m_defaultSprites)) {
        // `SetSprite` uses the renderer without a check, so empty ones are left out here.
        if (At(m_spriteRenderers, index)) {
            SetSprite(index, sprite);
        }
    }
}

void EntityAddonSprite::SetSprite(int targetIndex, const Host::Ref<Host::Sprite>& sprite) {
    At(m_spriteRenderers, targetIndex)->SetSprite(sprite);
    // This must follow the change, because the size is read back from the renderer.
    AdjustCollider(targetIndex);
}

void EntityAddonSprite::SetColorTint(int targetIndex, const Host::Color& color) {
    At(m_spriteRenderers, targetIndex)->SetColor(color);
}

void EntityAddonSprite::AdjustCollider(int targetIndex) {
    const auto& renderer = At(m_spriteRenderers, targetIndex);
    const auto colliders = renderer->Self()->GetAll<Host::Collider>();
    // Only the first box is fitted; further boxes and other shapes keep their size. Without a
    // sprite the box shrinks to size zero and keeps its centre.
    const auto box = std::ranges::find(colliders, Host::ColliderShape::Box, &Host::Collider::Shape);
    if (box == colliders.end()) {
        return;
    }
    if (const auto& sprite = renderer->GetSprite()) {
        (*box)->SetCentre(sprite->LocalBounds().Centre());
        (*box)->SetSize(sprite->LocalBounds().Size());
    } else {
        (*box)->SetSize(glm::vec3(0));
    }
}

}  // namespace Fennic::Velin
