// The list of colliders that an interactor touches, with the interactables that they belong to. Used only inside this
// folder.
#pragma once

#include "host/objects/Ref.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Host {

class Collider;
class Interactable;
class Interactor;

namespace Interaction {

struct Contact {
    Ref<Collider> collider;
    Ref<Interactable> interactable;
    std::int64_t firstFrame;
    std::int64_t lastStep;
    float distance = 0;  // to the attach point, in metres; -1 if held
    bool isSuspended = false;
};

class Contacts {
public:
    /// Adds a kinematic body to the interactor's object if it has none. Without it, there are no contacts with things
    /// that stand still or move along with the interactor.
    static void MakeNoticing(const Interactor& interactor);

    /// Adds a contact. Ignores an interactable that the interactor itself is a part of.
    void Add(const Ref<Collider>& collider, const Interactor& interactor);

    /// Confirms a contact. Must be called in every physics step; a contact that is not confirmed is over.
    void Keep(const Ref<Collider>& collider);

    /// Hides all contacts until the next physics step confirms them, except those with things that the interactor
    /// holds.
    void Suspend(const Interactor& interactor);

    void Remove(const Ref<Collider>& collider);
    void Clear() { m_contacts.clear(); }

    /// Fills the list with the touched interactables: first those that the interactor holds, then the others by their
    /// distance to its attach point.
    void List(std::vector<Ref<Interactable>>& targets, Interactor& interactor);

    /// Returns the contacts of the last list, and with them those that lead to something that is switched off.
    std::span<const Contact> All() const { return m_contacts; }

private:
    std::vector<Contact> m_contacts;
};

}  // namespace Interaction
}  // namespace Host
