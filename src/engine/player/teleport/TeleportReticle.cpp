/*
 * Shows the parts of the reticle that belong to its mode and poses them in the world.
 * `SetVisibleMode` sets each part anew, so nothing remains from the mode before, and it stores the
 * mode. `OnLateFrame` reads that mode and, while something is shown, keeps the pin at the height
 * of the player's head.
 */
#include "engine/player/teleport/TeleportReticle.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin {

void TeleportReticle::SetVisibleMode(VisiblityModeType mode) {
    using enum VisiblityModeType;
    const auto show = [](const Host::Ref<Host::SceneObject>& part, bool isShown) {
        if (part) {
            part->SetActive(isShown);
        }
    };
    m_visiblityMode = mode;
    show(m_objectInvalid, mode == Invalid || mode == Locked);
    show(m_objectValid, mode == ValidFree);
    show(m_objectValidSnap, mode == ValidSnapped);
    show(m_objectPinCamera, mode == ValidFree || mode == ValidSnapped);
}

void TeleportReticle::SetPosition(const glm::vec3& position) {
    Place()->SetPosition(position);
}

void TeleportReticle::SetPointerRotation(const glm::quat& rotation) {
    if (m_transformPointer) {
        m_transformPointer->SetRotation(rotation);
    }
}

void TeleportReticle::SetPointerRotationByNormal(const glm::vec3& normal) {
    // On level ground the normal equals the up axis, so the pointer gets no rotation. On a slope
    // it tilts with the ground.
    SetPointerRotation(Host::RotationBetween(Host::Axis::Up, normal));
}

void TeleportReticle::SetPinHeight(float height) {
    if (m_transformPin) {
        m_transformPin->SetLocalPosition({0, height, 0});
    }
}

void TeleportReticle::OnLateFrame() {
    if (m_visiblityMode == VisiblityModeType::None || !VelinManager::IsExistAndInitialized()) {
        return;
    }
    if (const auto player = VelinManager::Objects()->Player()) {
        // The height is measured from the player's own place, not from the reticle: a head at 2.9
        // and a player at 1.2 put the pin 1.7 above the landing point.
        SetPinHeight(TrackingSpace::Head().Position().y - player->Place()->Position().y);
    }
}

}  // namespace Fennic::Velin
