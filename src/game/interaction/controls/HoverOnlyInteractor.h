// A socket that notices things but never takes one. A touch button uses it to detect that it is held.
#pragma once

#include "host/interaction/SocketInteractor.h"

namespace Fennic::Solvane::Interaction {

/// The collider on its object is switched on and off with it.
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

    bool m_createDefaultHoverMaterial = true;  // false shows no preview of what it notices
    Host::Ref<Host::Collider> m_MyCollider;
};

}  // namespace Fennic::Solvane::Interaction
