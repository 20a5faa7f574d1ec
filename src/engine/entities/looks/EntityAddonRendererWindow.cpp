/*
 * Presents one sprite visual as the window's whole list of renderers, and fits the collider to
 * each new sprite. Alpha and colours take a separate path, straight into one material.
 */
#include "engine/entities/looks/EntityAddonRendererWindow.h"

#include "engine/rendering/GraphicsDefine.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {

const BaseEntityAddonRenderer::Renderers& EntityAddonRendererWindow::TargetRenderers() const {
    // The list is filled once. A `_spriteRenderer` assigned after that is not picked up, because
    // the list is no longer empty.
    if (_renderers.empty()) {
        _renderers.push_back(_spriteRenderer);
    }
    return _renderers;
}

void EntityAddonRendererWindow::SetSprite(const Host::Ref<Host::Sprite>& sprite) {
    _spriteRenderer->SetSprite(sprite);
    if (_interactCollider && sprite) {
        // The centre is needed besides the size: a sprite that spans (0, 0) to (2, 1) gives the
        // centre (1, 0.5) and the size (2, 1).
        const Host::Bounds bounds = sprite->LocalBounds();
        _interactCollider->SetCentre(bounds.Centre());
        _interactCollider->SetSize(bounds.Size());
    }
}

void EntityAddonRendererWindow::SetAlpha(float alpha) {
    _materialSprite->SetFloat(GraphicsDefine::PARAM_ALPHA, alpha);
}

void EntityAddonRendererWindow::SetBaseColor(const Host::Color& color) {
    _materialSprite->SetColor(GraphicsDefine::MAIN_COLOR, color);
}

void EntityAddonRendererWindow::SetBorderColor(const Host::Color& color) {
    _materialSprite->SetColor(GraphicsDefine::PARAM_OUTLINE_COLOR, color);
}

}  // namespace Fennic::Velin
