/*
 * Finds the touching pairs that include a trigger, compares them with those of the previous step,
 * and calls receivers and streams. Update has to run once before each Tell, since it turns the
 * current list into the previous one. Between steps, Remove drops the pairs of a collider and sets
 * aside those that still need an OnLeft. Update leaves its list sorted and without duplicates,
 * which the set differences and the binary search in Tell rely on.
 */
#include "host/physics/ContactTable.h"

#include "host/base/Guarded.h"
#include "host/base/Scratch.h"
#include "host/objects/Tell.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"
#include "host/physics/ColliderTree.h"
#include "host/physics/ContactStreams.h"
#include "host/physics/PhysicsWorld.h"
#include "host/physics/Simulation.h"

#include <algorithm>

namespace Host::Physics {
namespace {

/// Would anybody notice if the two touched?
bool IsNoticed(const PlacedCollider& one, const PlacedCollider& other) {
    // Two colliders without a body both have null here, which must not count as a shared body.
    const bool belongTogether = &one == &other || (one.body && one.body == other.body);
    return !belongTogether && (one.isTrigger || other.isTrigger) && PhysicsWorld::Running().MayTouch(one, other);
}

/// Tells the receivers on the collider's object and on its body's, then those who follow its stream.
template <class Item>
void TellOne(Collider& collider, const Item& item, void (ContactReceiver::*hook)(const Item&),
             Subject<Item> ContactStreams::* stream) {
    const Pin pin = PinOf(collider);  // a coin may destroy itself when it is taken
    const auto call = [&](ContactReceiver& receiver) { (receiver.*hook)(item); };
    // Looked up before the first call, so that a receiver that moves the object to another parent
    // does not change whose receivers are told.
    const Ref<Body> body = collider.AttachedBody();
    Host::Tell<ContactReceiver>(*collider.Self(), call);
    // A body on the collider's own object was already reached by the call above and must not be
    // told twice.
    if (body && body->Self() != collider.Self()) {
        Host::Tell<ContactReceiver>(*body->Self(), call);
    }
    if (ContactStreams* const streams = ContactStreams::Of(collider)) {
        Guarded([&] { (streams->*stream).Publish(item); }, &collider);
    }
}

void TellStrikes(const std::vector<Meeting>& meetings) {
    const auto tell = [](const Ref<Collider>& told, const Ref<Collider>& other, const glm::vec3& velocity) {
        if (told && other) {
            TellOne(*told, Strike{other, other->AttachedBody(), velocity}, &ContactReceiver::OnStruck,
                    &ContactStreams::struck);
        }
    };
    for (const Meeting& meeting : meetings) {
        tell(meeting.one, meeting.other, meeting.relativeVelocity);
        // The velocity is that of the other collider as seen from the one told, so it is reversed
        // here: (0, -3, 0) for one is (0, 3, 0) for the other.
        tell(meeting.other, meeting.one, -meeting.relativeVelocity);
    }
}

}  // namespace

struct ContactTable::Notice {
    void (ContactReceiver::*hook)(const Ref<Collider>&);
    Subject<Ref<Collider>> ContactStreams::* stream;
    bool isOfPresence;  // and does not reach anybody once one of the two is off
};

ContactTable::Contact::Contact(Collider& first, Collider& second)
    : one(&first), other(&second), numbers(first.InstanceId(), second.InstanceId()) {
    // The lower number goes first, so that the pairs (9, 5) and (5, 9) both become (5, 9) and
    // compare as equal.
    if (numbers.first > numbers.second) {
        std::swap(one, other);
        std::swap(numbers.first, numbers.second);
    }
}

void ContactTable::Update(const std::unordered_set<PlacedCollider*>& moving, const ColliderTree& all,
                          const ColliderTree& triggers) {
    std::swap(m_before, m_touching);
    m_touching.clear();
    for (const PlacedCollider* const one : moving) {
        (one->isTrigger ? all : triggers).ForEachIn(one->low, one->high, [&](const PlacedCollider& other) {
            if (IsNoticed(*one, other) && Touch(one->Solid(), other.Solid())) {
                m_touching.emplace_back(one->owner, other.owner);
            }
        });
    }
    // Two moving colliders find each other from both sides, so their pair is listed twice. Sorting
    // puts the copies side by side, where `unique` can drop them.
    std::ranges::sort(m_touching);
    m_touching.erase(std::ranges::unique(m_touching).begin(), m_touching.end());
}

void ContactTable::Remove(const PlacedCollider& collider) {
    const std::uint32_t number = collider.owner.InstanceId();
    std::erase_if(m_touching, [&](const Contact& contact) {
        const bool isOver = contact.numbers.first == number || contact.numbers.second == number;
        // The pair is erased either way, but only a collider that can move leaves an OnLeft behind
        // for the next Tell.
        if (isOver && collider.IsMoving()) {
            m_switchedOff.push_back(contact);
        }
        return isOver;
    });
}

void ContactTable::TellBoth(const std::vector<Contact>& contacts, const Notice& notice) {
    const auto isOn = [](const Ref<Collider>& collider) { return collider && collider->IsActiveAndEnabled(); };
    const auto tell = [&](const Ref<Collider>& told, const Ref<Collider>& other) {
        // Tested just before each call, because an earlier receiver may have switched off or
        // destroyed either of the two. OnLeft needs the other collider only to exist, as being
        // switched off may be the very reason for it.
        if (isOn(told) && (notice.isOfPresence ? isOn(other) : other != nullptr)) {
            TellOne(*told, other, notice.hook, notice.stream);
        }
    };
    for (const Contact& contact : contacts) {
        tell(contact.one, contact.other);
        tell(contact.other, contact.one);
    }
}

void ContactTable::Tell(const std::vector<Meeting>& meetings) {
    static constexpr Notice Entered{&ContactReceiver::OnEntered, &ContactStreams::entered, true};
    static constexpr Notice Inside{&ContactReceiver::OnInside, &ContactStreams::inside, true};
    static constexpr Notice Left{&ContactReceiver::OnLeft, &ContactStreams::left, false};

    // Those called may change the tables.
    const Scratch inside(m_touching);
    ScratchList<Contact> entered;
    // If A and B touched before and B and C do now, C is entered, A is left, and B and C are
    // inside.
    std::ranges::set_difference(inside, m_before, std::back_inserter(entered));
    ScratchList<Contact> left;
    std::ranges::set_difference(m_before, inside, std::back_inserter(left));
    // Whoever was switched off and on again meanwhile has left before entering anew.
    ScratchList<Contact> leftAndBack;
    // Remove took these pairs out of the list that is now `m_before`, so the difference above
    // cannot report them as left. The exchange empties the member first, so that pairs switched
    // off by the receivers below wait for the next step.
    for (Contact& contact : std::exchange(m_switchedOff, {})) {
        (std::ranges::binary_search(inside, contact) ? leftAndBack : left).push_back(std::move(contact));
    }
    // The pairs that were switched off were appended in the order of their removal.
    std::ranges::sort(left);

    TellStrikes(meetings);
    TellBoth(leftAndBack, Left);
    TellBoth(entered, Entered);
    TellBoth(inside, Inside);
    TellBoth(left, Left);
}

}  // namespace Host::Physics
