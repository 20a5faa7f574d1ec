#include "engine/entities/addons/EntityAddonBokesphere.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"

namespace Fennic::Velin {

void EntityAddonBokesphere::OnFrame() {
    if (!HasEntity() || !Entity()->IsSpawned() || !VelinManager::HasInstance()) {
        return;
    }
    const auto& player = VelinManager::Objects()->Player();
    if (const auto head = player ? player->CameraPivotTransform() : nullptr) {
        Place()->SetLocalPose(head->GetPose());
    }
}

}  // namespace Fennic::Velin
