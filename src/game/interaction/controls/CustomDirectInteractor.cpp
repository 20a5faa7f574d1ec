#include "game/interaction/controls/CustomDirectInteractor.h"

#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Interaction::Reticle {
namespace {

void Show(const Host::Ref<Host::SceneObject>& reticle, bool isShown) {
    if (reticle) {
        reticle->SetActive(isShown);
    }
}

}  // namespace

void CustomDirectInteractorReticle::OnCreated() {
    Show(m_interactorReticle, false);
}

void CustomDirectInteractorReticle::OnDisabled() {
    Show(m_interactorReticle, false);
}

bool CustomDirectInteractorReticle::AttachCustomReticle(const Host::Ref<Host::SceneObject>& reticle) {
    Show(m_isCustomeReticleAttached ? m_interactableCustomReticle : m_interactorReticle, false);
    m_interactableCustomReticle = reticle;
    m_isCustomeReticleAttached = true;
    Show(reticle, true);
    return false;
}

bool CustomDirectInteractorReticle::RemoveCustomReticle() {
    Show(std::exchange(m_interactableCustomReticle, nullptr), false);
    Show(m_interactorReticle, false);
    m_isCustomeReticleAttached = false;
    return false;
}

}  // namespace Fennic::Solvane::Interaction::Reticle
