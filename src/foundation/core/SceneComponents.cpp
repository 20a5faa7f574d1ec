/*
 * Does one small job at a fixed point in a component's life, such as hiding objects or starting an
 * animation.
 */
#include "foundation/core/SceneComponents.h"

#include "host/animation/states/StateAnimator.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

namespace Fennic {

void DeactivateOnStart::OnCreated() {
    if (m_isOnAwake) {
        Deactivate();
    }
}

void DeactivateOnStart::OnStarted() {
    Deactivate();
}

void DeactivateOnStart::Deactivate() {
    // With `m_isOnAwake` set, creation and start both lead here. The second call does nothing, so
    // targets reactivated in between stay active.
    if (std::exchange(m_hasProcessed, true)) {
        return;
    }
    for (const auto& target : m_targets) {
        if (target) {
            target->SetActive(false);
        }
    }
}

void DestroySelf::OnCreated() {
    Host::Destroy(Self());
}

void DefaultAnimationState::OnEnabled() {
    if (const auto animator = Self()->Get<Host::StateAnimator>()) {
        animator->Play(DefaultStateName);
    }
}

}  // namespace Fennic
