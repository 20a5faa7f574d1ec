/*
 * Runs the physics from hooks in the frame loop: it steps the simulation, reports contacts, and
 * places the bodies for each picture. Colliders note their changes in a list, and Colliders()
 * applies them to both trees, the simulation and the set of moving colliders. Each stage calls it
 * first, as do queries that need current data, so a change costs nothing until somebody looks.
 */
#include "host/physics/PhysicsWorld.h"

#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/objects/Layers.h"
#include "host/physics/Actor.h"
#include "host/physics/Body.h"
#include "host/physics/ColliderTree.h"
#include "host/physics/ContactTable.h"
#include "host/physics/Simulation.h"

#include <array>
#include <bit>

namespace Host {
struct PhysicsWorld::Parts {
    PoseWatch::List changed;  // colliders that have moved or become something else
    PoseWatch::List taken;
    std::unordered_set<Physics::PlacedCollider*> moving;
    std::array<std::uint32_t, Layers::Count> apart{};  // for each layer those that it never touches

    Physics::ColliderTree tree{&Physics::PlacedCollider::leaf};
    Physics::ColliderTree triggers{&Physics::PlacedCollider::triggerLeaf};
    Physics::Simulation simulation;
    Physics::ContactTable contacts;
};

PhysicsWorld::PhysicsWorld() : m_parts(std::make_unique<Parts>()) {
    FrameLoop& loop = FrameLoop::Running();
    m_hooks.Add(loop.Add(FrameSlot::Simulation, [this] { Simulate(); }));
    m_hooks.Add(loop.Add(FrameSlot::Contacts, [this] { TellContacts(); }));
    m_hooks.Add(loop.AddBefore(FrameSlot::Render, [this] { ShowBodies(); }));
    m_hooks.Add(loop.AddAfter(FrameSlot::Render, [this] { m_parts->simulation.EndShow(); }));
}

PhysicsWorld::~PhysicsWorld() = default;

std::unique_ptr<Physics::PlacedCollider> PhysicsWorld::Add(Collider& collider) {
    return std::make_unique<Physics::PlacedCollider>(collider, m_parts->changed);
}

// Owns the collider, which is destroyed on return. The trees and the moving set hold bare pointers
// to it, so they must let go before that.
void PhysicsWorld::Remove(std::unique_ptr<Physics::PlacedCollider> collider) {
    m_parts->contacts.Remove(*collider);
    m_parts->moving.erase(collider.get());
    m_parts->tree.Remove(*collider);
    m_parts->triggers.Remove(*collider);
}

void PhysicsWorld::Add(Body& body) {
    m_parts->simulation.Add(body);
}

void PhysicsWorld::Remove(Body& body) {
    m_parts->simulation.Remove(body);
}

const Physics::ColliderTree& PhysicsWorld::Colliders() {
    // After the swap, changes noted during the loop go into the other list and not into the one
    // being walked.
    std::swap(m_parts->taken, m_parts->changed);
    for (PoseWatch* const watch : m_parts->taken) {
        watch->Take();
        auto& collider = static_cast<Physics::PlacedCollider&>(*watch);
        collider.Refresh();
        m_parts->tree.Follow(collider);
        // A collider may have stopped being a trigger since the last time; removing one that is
        // not in the tree does no harm.
        collider.isTrigger ? m_parts->triggers.Follow(collider) : m_parts->triggers.Remove(collider);
        m_parts->simulation.Follow(collider);
        // Decided anew at each change, since a collider can gain or lose its body or its size.
        if (collider.IsMoving() && collider.IsThere()) {
            m_parts->moving.insert(&collider);
        } else {
            m_parts->moving.erase(&collider);
        }
    }
    m_parts->taken.Clear();
    return m_parts->tree;
}

bool PhysicsWorld::MayTouch(const Physics::PlacedCollider& one, const Physics::PlacedCollider& other) const {
    // The position of the layer's bit is the index: bit 8 gives entry 3. One lookup is enough
    // because SetMayTouch writes both directions.
    return !(m_parts->apart[std::countr_zero(one.LayerBit())] & other.LayerBit());
}

void PhysicsWorld::SetMayTouch(int layer, int otherLayer, bool mayTouch) {
    const auto set = [&](int from, int to) {
        // For layers 3 and 5, entry 3 gets bit 32 and entry 5 gets bit 8. `at` throws for an index
        // outside the table.
        std::uint32_t& apart = m_parts->apart.at(static_cast<std::size_t>(from));
        apart = mayTouch ? apart & ~(1u << to) : apart | 1u << to;
    };
    set(layer, otherLayer);
    set(otherLayer, layer);
}

void PhysicsWorld::Simulate() {
    Colliders();
    m_parts->simulation.Step(Clock::FixedStep(), *m_holds > 0);
}

void PhysicsWorld::TellContacts() {
    // The moving set and the trigger tree are passed by reference, so Update sees them current
    // even if Colliders() is evaluated after them.
    m_parts->contacts.Update(m_parts->moving, Colliders(), m_parts->triggers);
    m_parts->contacts.Tell(m_parts->simulation.Meetings());
}

/// The picture lies between two steps, so the bodies do, too. Otherwise they would move in some pictures only.
void PhysicsWorld::ShowBodies() {
    Colliders();  // takes in all moves first, so that no collider is found where its body is only shown
    const double sinceStep = Clock::Frames().time - Clock::FixedSteps().time;
    // With steps of 0.02 s, a picture 0.005 s after the last step shows the bodies at 0.25 of the
    // way.
    m_parts->simulation.Show(std::clamp(static_cast<float>(sinceStep) / Clock::FixedStep(), 0.0f, 1.0f));
}

Subscription HoldBodies() {
    // The subscription shares the counter, so it can end even after the world is gone. Holds add
    // up, and bodies stay held until the last one ends.
    const std::shared_ptr<int> holds = PhysicsWorld::Running().m_holds;
    ++*holds;
    return Subscription([holds] { --*holds; });
}

}  // namespace Host
