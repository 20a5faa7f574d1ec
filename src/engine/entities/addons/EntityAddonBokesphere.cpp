/*
 * Moves its object to the tracked head each frame, but takes the rotation from the player's camera
 * pivot. While the entity is not spawned, or there is no manager, player or pivot, the object
 * keeps its last pose.
 */
#include "engine/entities/addons/EntityAddonBokesphere.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"

namespace Fennic::Velin {

void EntityAddonBokesphere::OnFrame() {
    if (!HasEntity() || !Entity()->IsSpawned() || !VelinManager::HasInstance()) {
        return;
    }
    const auto& player = VelinManager::Objects()->Player();
    if (const auto view = player ? player->CameraPivotTransform() : nullptr) {
        Place()->SetLocalPose({TrackingSpace::Head().Position(), view->Rotation()});
    }
}

}  // namespace Fennic::Velin
