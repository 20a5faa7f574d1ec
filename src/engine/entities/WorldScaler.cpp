/*
 * Scales the current avatar and the player together, using the avatar's row in the character
 * table, and keeps a single earlier scale, so a second save before the restore replaces the first.
 */
#include "engine/entities/WorldScaler.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/avatar/EntityAvatarParent.h"

namespace Fennic::Velin {

void WorldScaler::SetWorldScale(float scale, bool isDefaultAvatarScale) const {
    const auto& objects = VelinManager::Objects();
    const auto row = VelinManager::Database()->Characters->DictParams->Find(objects->Avatars()->CurrentIndex());
    if (!row) {
        return;
    }
    // The two scales can differ: `SetToDefault` gives the avatar's own transform 1, but the player
    // the row's `AvatarPlayScale`.
    objects->Avatars()->SetPlayerEye(row->AvatarEyeHeight, isDefaultAvatarScale ? row->AvatarPlayScale : scale);
    if (const auto& avatar = objects->Avatars()->CurrentAvatar()) {
        avatar->Place()->SetLocalScale(glm::vec3(scale));
    }
}

void WorldScaler::SaveAndSetToDefault() {
    if (VelinManager::IsExistAndInitialized()) {
        // Must be read before `SetToDefault` changes it.
        m_previousWorldScale = VelinManager::Objects()->Player()->PlayerScale();
        SetToDefault();
    }
}

void WorldScaler::RestoreSaved() const {
    if (VelinManager::IsExistAndInitialized()) {
        SetWorldScale(m_previousWorldScale, false);
    }
}

}  // namespace Fennic::Velin
