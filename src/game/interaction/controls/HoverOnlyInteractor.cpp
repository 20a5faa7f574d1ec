/*
 * Ties the collider found at creation to the enabled state of the socket, and lets the default
 * hover materials be made only when the field permits it.
 */
#include "game/interaction/controls/HoverOnlyInteractor.h"

#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::Interaction {

void HoverOnlyInteractor::OnCreated() {
    m_MyCollider = Self()->Get<Host::Collider>();
}

void HoverOnlyInteractor::OnEnabled() {
    SocketInteractor::OnEnabled();
    SwitchCollider(true);
}

void HoverOnlyInteractor::OnDisabled() {
    SocketInteractor::OnDisabled();
    SwitchCollider(false);
}

void HoverOnlyInteractor::CreateDefaultHoverMaterials() {
    if (m_createDefaultHoverMaterial) {
        SocketInteractor::CreateDefaultHoverMaterials();
    }
}

void HoverOnlyInteractor::SwitchCollider(bool isOn) const {
    // An object without a collider is accepted; then only the socket itself is switched.
    if (m_MyCollider) {
        m_MyCollider->SetEnabled(isOn);
    }
}

}  // namespace Fennic::Solvane::Interaction
