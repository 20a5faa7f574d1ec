// Keeps the pairs of touching colliders of which one is a trigger and one can move, and notifies the receivers of
// changes. Only the physics' own sources use it.
#pragma once

#include "host/objects/Ref.h"

#include <cstdint>
#include <unordered_set>
#include <utility>
#include <vector>

namespace Host {

class Collider;

namespace Physics {

class ColliderTree;
struct Meeting;
struct PlacedCollider;

class ContactTable {
public:
    /// Finds all pairs that touch now. Solid colliders are tested only against `triggers`, which are few.
    void Update(const std::unordered_set<PlacedCollider*>& moving, const ColliderTree& all,
                const ColliderTree& triggers);

    /// Removes a collider that was switched off. If it could move, the colliders that it touched are notified in the
    /// next step.
    void Remove(const PlacedCollider& collider);

    /// Notifies all receivers of collisions, and of the contacts that have changed since the previous update.
    void Tell(const std::vector<Meeting>& meetings);

private:
    struct Contact {
        Contact(Collider& first, Collider& second);

        Ref<Collider> one;  // the older of the two
        Ref<Collider> other;
        std::pair<std::uint32_t, std::uint32_t> numbers;

        friend bool operator==(const Contact& a, const Contact& b) { return a.numbers == b.numbers; }
        friend auto operator<=>(const Contact& a, const Contact& b) { return a.numbers <=> b.numbers; }
    };
    struct Notice;

    static void TellBoth(const std::vector<Contact>& contacts, const Notice& notice);

    // All sorted by the creation of their colliders.
    std::vector<Contact> m_touching;
    std::vector<Contact> m_before;
    std::vector<Contact> m_switchedOff;
};

}  // namespace Physics
}  // namespace Host
