/*
 * Swaps sprites for their namesakes in an atlas, once, at creation. The atlas is fetched before
 * any visual is touched, so an exception from GetAtlas leaves all sprites unchanged.
 */
#include "engine/entities/pictures/SpriteReplacer.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/pictures/SpriteContainer.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelImage.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

template <class TVisual>
void ReplaceSprites(const Host::SceneObject& root, const Host::SpriteAtlas& atlas) {
    // Inactive objects are included because there is no second pass for those that are shown
    // later. A visual without a sprite has no name to look up and is skipped.
    for (const auto& visual : root.GetAllBelow<TVisual>(Host::Inactive::Include)) {
        if (const auto& sprite = visual->GetSprite()) {
            visual->SetSprite(atlas.Find(sprite->ObjectName()));
        }
    }
}

}  // namespace

void SpriteReplacer::OnCreated() {
    const auto atlas = VelinManager::Objects()->Sprites()->GetAtlas(m_atlasID);
    if (m_isApplyuGUI) {
        ReplaceSprites<Host::PanelImage>(*Self(), *atlas);
    }
    if (m_isApplySpriteRenderer) {
        ReplaceSprites<Host::SpriteVisual>(*Self(), *atlas);
    }
}

}  // namespace Fennic::Velin
