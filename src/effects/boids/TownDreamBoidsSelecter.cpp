/*
 * Switches between flock sets by activating at most one of three objects, and registers with the
 * manager while enabled so that requests reach it.
 */
#include "effects/boids/TownDreamBoidsSelecter.h"

#include "effects/boids/BoidsManager.h"

namespace Fennic::Solvane::Boids {

void TownDreamBoidsSelecter::ChangeState(SelectType type) {
    // Without this check, an unknown number would match no set and hide all three, as `Disable`
    // does.
    if (type < SelectType::Disable || type > SelectType::Boid3) {
        return;
    }
    const auto show = [](const Host::Ref<Host::SceneObject>& set, bool isChosen) {
        if (set) {
            set->SetActive(isChosen);
        }
    };
    show(m_references.Boid1, type == SelectType::Boid1);
    show(m_references.Boid2, type == SelectType::Boid2);
    show(m_references.Boid3, type == SelectType::Boid3);
}

void TownDreamBoidsSelecter::OnEnabled() {
    BoidsManager::SetBoidSelecter(this);
}

void TownDreamBoidsSelecter::OnDisabled() {
    BoidsManager::RemoveBoidSelecter(this);
}

}  // namespace Fennic::Solvane::Boids
