/*
 * Turns calls into paired events: both methods swap the flag before publishing, so a repeated call
 * emits nothing, and destruction completes both streams.
 */
#include "foundation/core/PoolableComponent.h"

namespace Fennic {

PoolableComponent::PoolableComponent() {
    WhenDestroyed([this] {
        m_subjectOnActive.Complete();
        m_subjectOnSleep.Complete();
    });
}

void PoolableComponent::InternalPoolableActivate() {
    if (!std::exchange(m_isActivePoolable, true)) {
        m_subjectOnActive.Publish();
    }
}

void PoolableComponent::RequestPool() {
    if (std::exchange(m_isActivePoolable, false)) {
        m_subjectOnSleep.Publish();
    }
}

}  // namespace Fennic
