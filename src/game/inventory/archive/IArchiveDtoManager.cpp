/*
 * Fills the static instance of each of two base components when it is created: the first to arrive
 * is kept, and a later one goes while that reference still tests true.
 */
#include "game/inventory/archive/IArchiveDtoManager.h"

#include "host/objects/Destruction.h"

namespace Fennic::Solvane::Archive::Domain::Service {
namespace {

template <class T>
void BecomeInstanceOrGo(Host::Ref<T>& instance, T* component) {
    if (instance) {
        Host::Destroy(Host::Ref(component));
    } else {
        instance = component;
    }
}

}  // namespace

void BaseArchiveDtoManager::OnCreated() {
    BecomeInstanceOrGo(s_instance, this);
}

void BaseArchiveTutorialPlayer::OnCreated() {
    BecomeInstanceOrGo(s_instance, this);
}

}  // namespace Fennic::Solvane::Archive::Domain::Service
