/*
 * Checks the player's own locomotion space and lets another one replace it for a time. The
 * swappable space keeps a default and a current one. A component swaps in the space on its own
 * object when it is created, and releases it when it is destroyed.
 */
#include "platform/xr_rig/LocomotionSpaces.h"

#include "host/objects/SceneObject.h"
#include "platform/xr_rig/Validation.h"

namespace Fennic::Platform {

void TransformLocomotionSpace::OnCreated() {
    Validation::ValidateSet(_root, "_root");
    Validation::ValidateSet(_offset, "_offset");
    if (_offset->Parent() != _root) {
        throw PoseCacheException("\"_offset\" parent must be \"_root\"");
    }
}

SwappableLocomotionSpace::SwappableLocomotionSpace(Host::Ref<ILocomotionSpace> defaultReference)
    : m_defaultReference(std::move(defaultReference)), m_current(m_defaultReference) {
    if (!m_defaultReference) {
        throw Host::EmptyArgumentException("defaultReference", "\"defaultReference\" is null");
    }
}

void SwappableLocomotionSpace::Swap(const Host::Ref<ILocomotionSpace>& target) {
    if (target) {
        m_current = target;
    }
}

void SwappableLocomotionSpace::Release(const Host::Ref<ILocomotionSpace>& target) {
    // If A and then B are swapped in, releasing A changes nothing, and releasing B returns to the
    // default space and not to A.
    if (target == m_current) {
        Reset();
    }
}

Host::Ref<ILocomotionSpace> ObjectLifetimeLocomotionSpaceSwap::LocomotionSpace() const {
    return Self()->Get<ILocomotionSpace>();
}

void ObjectLifetimeLocomotionSpaceSwap::OnCreated() {
    m_swappable->Swap(LocomotionSpace());
}

void ObjectLifetimeLocomotionSpaceSwap::OnDestroyed() {
    m_swappable->Release(LocomotionSpace());
}

}  // namespace Fennic::Platform
