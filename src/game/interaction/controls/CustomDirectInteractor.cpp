/*
 * Swaps the custom reticle shown for an interactor: attaching one hides whichever came before it,
 * and removing it leaves none showing, because the interactor's own reticle is hidden as well.
 */
#include "game/interaction/controls/CustomDirectInteractor.h"

#include "foundation/core/IfThere.h"

namespace Fennic::Solvane::Interaction::Reticle {

void CustomDirectInteractorReticle::OnCreated() {
    SetActiveIfThere(m_interactorReticle, false);
}

void CustomDirectInteractorReticle::OnDisabled() {
    SetActiveIfThere(m_interactorReticle, false);
}

bool CustomDirectInteractorReticle::AttachCustomReticle(const Host::Ref<Host::SceneObject>& reticle) {
    // The old one is hidden before the new one is shown, so attaching the same reticle twice
    // leaves it visible.
    SetActiveIfThere(m_isCustomeReticleAttached ? m_interactableCustomReticle : m_interactorReticle, false);
    m_interactableCustomReticle = reticle;
    m_isCustomeReticleAttached = true;
    SetActiveIfThere(reticle, true);
    return false;
}

bool CustomDirectInteractorReticle::RemoveCustomReticle() {
    SetActiveIfThere(std::exchange(m_interactableCustomReticle, nullptr), false);
    SetActiveIfThere(m_interactorReticle, false);
    m_isCustomeReticleAttached = false;
    return false;
}

}  // namespace Fennic::Solvane::Interaction::Reticle
