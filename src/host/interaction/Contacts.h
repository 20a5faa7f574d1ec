// The colliders that an interactor touches, and the things that they belong to. For inner use.
#pragma once

#include "host/objects/Ref.h"

#include <cstdint>
#include <vector>

namespace Host {

class Collider;
class Interactable;
class Interactor;

namespace Interaction {

class Contacts {
public:
    /// The interactor's object needs a body of its own, or it would not notice what moves along with it, nor what
    /// stands still: gives it one.
    static void MakeNoticing(const Interactor& interactor);

    /// A contact begins. A thing that the interactor is a part of does not count.
    void Add(const Ref<Collider>& collider, const Interactor& interactor);

    /// It goes on. Told in every step of the physics; a contact of which a step said nothing is over.
    void Keep(const Ref<Collider>& collider);

    /// Leaves all contacts out of the list until the next step confirms them, but for what the interactor holds.
    void Suspend(const Interactor& interactor);

    void Remove(const Ref<Collider>& collider);
    void Clear() { m_contacts.clear(); }

    /// Fills the list with the things touched: first what the interactor holds, then the nearest to its attach point.
    void List(std::vector<Ref<Interactable>>& targets, Interactor& interactor);

private:
    struct Contact {
        Ref<Collider> collider;
        Ref<Interactable> interactable;
        std::int64_t lastStep;
        float distance = 0;  // -1 for what is held
        bool isSuspended = false;
    };

    std::vector<Contact> m_contacts;
};

}  // namespace Interaction
}  // namespace Host
