/*
 * Connects the sprite event to a `SpriteVisual` on the same object, if there is one.
 */
#include "game/boot/localization/LocalizedAssetEvents.h"

#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::Localization {

void LocalizedSpriteEvent::OnCreated() {
    if (const auto visual = Self()->Get<Host::SpriteVisual>()) {
        OnAsset()
            .Add([visual](const Host::Ref<Host::Sprite>& sprite) { visual->SetSprite(sprite); })
            .AddTo(visual.Get());
    }
    // Comes last, so that the listener is in place before the base class starts its work.
    LocaleAssetBinder::OnCreated();
}

}  // namespace Fennic::Solvane::Localization
