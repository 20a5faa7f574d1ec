/*
 * Passes sprite requests on to subscribers and keeps a visible window facing the player's head.
 */
#include "engine/entities/EntityWindow.h"

#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Velin {

void EntityWindow::RequestChangeSprite(const Host::Ref<Host::Sprite>& sprite) {
    _subjectSpriteChangeRequested.Publish(sprite);
}

void EntityWindow::RequestChangeSpriteWithDither(const Host::Ref<Host::Sprite>& sprite) {
    // The lambda holds its own copy of `sprite`, because it can run after this call has returned.
    AddDitherAction([this, sprite] { RequestChangeSprite(sprite); });
}

void EntityWindow::OnEntityUpdate() {
    // `HasInstance()` is tested before `Instance()` is used below.
    if (!IsUpdateLookAt || Alpha() <= 0 || !Platform::VRPlatformManager::HasInstance()) {
        return;
    }
    if (const auto& head = Platform::VRPlatformManager::Instance()->HeadObject()) {
        Place()->LookAt(head->Place()->Position());
    }
}

}  // namespace Fennic::Velin
