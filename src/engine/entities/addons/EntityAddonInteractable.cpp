/*
 * Connects the listed interaction triggers to their entity on awake, then serves them by index,
 * filters them by their current state and resets them. The methods that walk the list skip its
 * empty entries.
 */
#include "engine/entities/addons/EntityAddonInteractable.h"

#include "engine/player/interaction/InteractionTrigger.h"

namespace Fennic::Velin {

void EntityAddonInteractable::OnAwake() {
    for (const auto& trigger : m_triggers) {
        if (trigger) {
            trigger->SetParentEntity(Entity());
        }
    }
}

Host::Ref<InteractionTrigger> EntityAddonInteractable::GetTrigger(int index) const {
    // An index inside the list can still give an empty reference, so callers need to check the
    // result in either case.
    return index >= 0 && index < std::ssize(m_triggers) ? m_triggers[index] : nullptr;
}

// The result is a snapshot: a trigger that changes its state afterwards stays in it or stays
// missing.
Host::ScratchList<Host::Ref<InteractionTrigger>> EntityAddonInteractable::GetInteractableTriggers() const {
    Host::ScratchList<Host::Ref<InteractionTrigger>> interactable;
    for (const auto& trigger : m_triggers) {
        if (trigger && trigger->IsInteractable()) {
            interactable.push_back(trigger);
        }
    }
    return interactable;
}

void EntityAddonInteractable::ResetTriggers() {
    for (const auto& trigger : m_triggers) {
        if (trigger) {
            trigger->ResetToInitial();
        }
    }
}

}  // namespace Fennic::Velin
