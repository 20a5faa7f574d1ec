/*
 * Lets other components block an `InteractableObject`, relay its events, or keep it as the parent
 * of its prop.
 */
#include "game/interaction/object/ObjectCompanions.h"

#include "foundation/core/Required.h"
#include "game/interaction/object/InteractableObject.h"
#include "host/objects/SceneObject.h"

namespace Fennic::InteractableObject {

void InteractionCanceller::OnCreated() {
    Required(*this, m_Interactable);
}

void InteractionCanceller::Set(bool canInteract) {
    if (!m_Interactable) {
        return;
    }
    // Each canceller reserves under its own pointer, so removing one leaves the blocks of the
    // others in place.
    if (canInteract) {
        m_Interactable->Cancellers().RemoveReserve(this);
    } else {
        m_Interactable->Cancellers().AddReserve(this);
    }
}

void InteractionEventAddon::OnStarted() {
    if (const auto object = Self()->Get<InteractableObject>()) {
        RelayAll(*object);
    }
}

// The hook also comes when something further up has changed its parent, the object itself for one.
void PropParentWatcher::OnParentChanged() {
    const Host::Ref<Host::Transform> parent = Place()->Parent();
    if (m_object && parent && !Place()->IsBelow(*m_object)) {
        // The object moves first, then the prop goes back below it. If that calls the hook again,
        // `IsBelow` holds and nothing more happens.
        m_object->SetParent(parent);
        Place()->SetParent(m_object);
    }
}

}  // namespace Fennic::InteractableObject
