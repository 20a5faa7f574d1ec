// A socket that hovers things but never selects one. A touch button uses it to detect that it is held.
#pragma once

#include "host/interaction/SocketInteractor.h"

namespace Fennic::Solvane::Interaction {

/// Enabling or disabling this component does the same to the collider on its object.
class HoverOnlyInteractor final : public Host::SocketInteractor {
    HOST_TYPE(HoverOnlyInteractor, Host::SocketInteractor, HOST_FIELD(m_createDefaultHoverMaterial))

public:
    bool CanSelect(const Host::Ref<Host::Interactable>& /*interactable*/) const override { return false; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void CreateDefaultHoverMaterials() override;

private:
    void SwitchCollider(bool isOn) const;

    bool m_createDefaultHoverMaterial = true;  // false: no preview of the hovered things is shown
    Host::Ref<Host::Collider> m_MyCollider;
};

}  // namespace Fennic::Solvane::Interaction
