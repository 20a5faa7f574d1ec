// Who touches whom, where one of the two is a trigger and one is carried about; and who has to be told. For inner use.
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
    /// Looks who touches whom now. A solid collider is tried against `triggers` alone, which are few.
    void Update(const std::unordered_set<PlacedCollider*>& moving, const ColliderTree& all,
                const ColliderTree& triggers);

    /// The collider is off. Those that it touched hear of it in the next step, if it was one that moves.
    void Remove(const PlacedCollider& collider);

    /// Tells everybody what has changed since the update before.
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

    // All in the order of creation.
    std::vector<Contact> m_touching;
    std::vector<Contact> m_before;
    std::vector<Contact> m_switchedOff;
};

}  // namespace Physics
}  // namespace Host
