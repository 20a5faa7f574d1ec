// A controller's interactor that knows its side and selects things only if content allows it, and a reticle for it.
#pragma once

#include "host/interaction/ControllerInteractor.h"

namespace Fennic::Solvane::Interaction {

namespace CustomDirect {

class CustomDirectInteractor final : public Host::ControllerInteractor {
    HOST_TYPE(CustomDirectInteractor, Host::ControllerInteractor, HOST_FIELD(m_isLefty), HOST_FIELD(m_isSelectable))

public:
    bool IsLefty() const { return m_isLefty; }
    bool CanSelect(const Host::Ref<Host::Interactable>& /*interactable*/) const override { return m_isSelectable; }

private:
    bool m_isLefty = false;
    bool m_isSelectable = false;
};

}  // namespace CustomDirect

namespace Reticle {

/// Shows the custom reticle that an interactable provides. The interactor's own reticle is never shown, only hidden.
class CustomDirectInteractorReticle final : public Host::Component {
    HOST_TYPE(CustomDirectInteractorReticle, Host::Component, HOST_FIELD(m_interactorReticle),
              HOST_OPERATION(AttachCustomReticle), HOST_OPERATION(RemoveCustomReticle))

public:
    const Host::Ref<Host::SceneObject>& InteractorReticle() const { return m_interactorReticle; }

    /// Both always return false.
    bool AttachCustomReticle(const Host::Ref<Host::SceneObject>& reticle);
    bool RemoveCustomReticle();

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    Host::Ref<Host::SceneObject> m_interactorReticle;
    Host::Ref<Host::SceneObject> m_interactableCustomReticle;
    bool m_isCustomeReticleAttached = false;
};

}  // namespace Reticle
}  // namespace Fennic::Solvane::Interaction
