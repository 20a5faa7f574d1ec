/*
 * Keeps one entry for each collider that an interactor touches and turns the entries into a sorted
 * list of targets. Add creates an entry, Keep stamps it with the current physics step, and List
 * drops the entries with an old stamp before it measures and sorts the rest. Suspended entries
 * stay stored, but are not offered as targets until Keep confirms them.
 */
#include "host/interaction/Contacts.h"

#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"

#include <algorithm>

namespace Host::Interaction {

void Contacts::MakeNoticing(const Interactor& interactor) {
    if (!interactor.Self()->Get<Body>()) {
        interactor.Self()->Add<Body>()->SetIsKinematic(true);
    }
}

void Contacts::Add(const Ref<Collider>& collider, const Interactor& interactor) {
    // A repeated call replaces the entry, so a collider never has two, and the contact starts anew
    // with a new first frame.
    Remove(collider);
    const Ref<Interactable> interactable = Interactable::Of(*collider);
    if (interactable && !interactor.Place()->IsBelow(*interactable->Place())) {
        m_contacts.push_back({collider, interactable, Clock::FrameCount(), Clock::FixedSteps().count});
    }
}

void Contacts::Keep(const Ref<Collider>& collider) {
    const auto found = std::ranges::find(m_contacts, collider, &Contact::collider);
    if (found != m_contacts.end()) {
        found->lastStep = Clock::FixedSteps().count;
        found->isSuspended = false;
    }
}

void Contacts::Suspend(const Interactor& interactor) {
    for (Contact& contact : m_contacts) {
        contact.isSuspended = !interactor.IsSelecting(contact.interactable);
    }
}

void Contacts::Remove(const Ref<Collider>& collider) {
    std::erase_if(m_contacts, [&](const Contact& contact) { return contact.collider == collider; });
}

void Contacts::List(std::vector<Ref<Interactable>>& targets, Interactor& interactor) {
    // Must come first, since the loop and the sorting below use both references. An entry stamped
    // in step 41 is dropped once the count is 42.
    std::erase_if(m_contacts, [](const Contact& contact) {
        return !contact.collider || !contact.collider->IsActiveAndEnabled() || !contact.interactable ||
               contact.lastStep != Clock::FixedSteps().count;
    });
    for (Contact& contact : m_contacts) {
        const glm::vec3 hand = interactor.GetAttachTransform(contact.interactable)->Position();
        // A distance is never negative, so -1 puts held things ahead of one that is touched at
        // distance 0.
        contact.distance = interactor.IsSelecting(contact.interactable)
                               ? -1.0f
                               : glm::distance(hand, contact.collider->ClosestPoint(hand));
    }
    // The id decides between equal distances, such as two held things at -1, so their order does
    // not change by chance.
    std::ranges::sort(m_contacts, {}, [](const Contact& contact) {
        return std::pair(contact.distance, contact.interactable->InstanceId());
    });
    targets.clear();
    for (const Contact& contact : m_contacts) {
        // An interactable with several colliders is listed once, at the place of its nearest
        // usable contact: with 0.05 and 0.20, the one at 0.05 counts.
        if (!contact.isSuspended && contact.interactable->IsActiveAndEnabled() &&
            std::ranges::find(targets, contact.interactable) == targets.end()) {
            targets.push_back(contact.interactable);
        }
    }
}

}  // namespace Host::Interaction
