/*
 * Owns the Bullet world and turns its contacts into a list of collisions that have just begun.
 * `Follow` places a solid collider in the actor of its body or in a fixed actor of its own, and
 * `Step` moves the bodies. After Bullet has stepped, `FindMeetings` hands each contact point to
 * `LookAt`, which compares it with the pairs kept from the last simulated step.
 */
#include "host/physics/Simulation.h"

#include "host/physics/Body.h"
#include "host/physics/Collider.h"
#include "host/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btDefaultCollisionConfiguration.h>
#include <BulletDynamics/ConstraintSolver/btSequentialImpulseConstraintSolver.h>
#include <btBulletCollisionCommon.h>

#include <algorithm>
#include <map>
#include <ranges>

namespace Host::Physics {
namespace {

/// Do the layers allow it? A shape without a collider is a whole body, whose parts are asked about one by one.
bool MayMeet(const btCollisionShape* one, const btCollisionShape* other) {
    const auto* const collider = static_cast<const PlacedCollider*>(one->getUserPointer());
    const auto* const otherCollider = static_cast<const PlacedCollider*>(other->getUserPointer());
    return !collider || !otherCollider || PhysicsWorld::Running().MayTouch(*collider, *otherCollider);
}

/// Bullet searches all pairs of neighbours for each body that leaves. Here those of each body are known.
class Neighbours final : public btHashedOverlappingPairCache {
public:
    btBroadphasePair* addOverlappingPair(btBroadphaseProxy* one, btBroadphaseProxy* other) override {
        // Bullet returns the existing pair when one is added again, so only a risen count shows
        // that it is new and belongs in `m_all`.
        const int before = GetCount();
        btBroadphasePair* const pair = btHashedOverlappingPairCache::addOverlappingPair(one, other);
        if (GetCount() > before) {
            m_all[{one->getUid(), other->getUid()}] = other;
            m_all[{other->getUid(), one->getUid()}] = one;
        }
        return pair;
    }

    void* removeOverlappingPair(btBroadphaseProxy* one, btBroadphaseProxy* other, btDispatcher* dispatcher) override {
        m_all.erase({one->getUid(), other->getUid()});
        m_all.erase({other->getUid(), one->getUid()});
        return btHashedOverlappingPairCache::removeOverlappingPair(one, other, dispatcher);
    }

    void cleanProxyFromPairs(btBroadphaseProxy* body, btDispatcher* dispatcher) override {
        // Cleaning keeps the pair itself, so `m_all` does not change and the iterator stays valid.
        for (auto next = First(*body); IsOf(*body, next); ++next) {
            cleanOverlappingPair(*findPair(body, next->second), dispatcher);
        }
    }

    void removeOverlappingPairsContainingProxy(btBroadphaseProxy* body, btDispatcher* dispatcher) override {
        // Each removal erases the entry that `next` points at, so the search starts again from the
        // body's first remaining pair.
        for (auto next = First(*body); IsOf(*body, next); next = First(*body)) {
            removeOverlappingPair(body, next->second, dispatcher);
        }
    }

private:
    using All = std::map<std::pair<int, int>, btBroadphaseProxy*>;

    // Keys sort by the body first, so its pairs form one run. With the keys (3,7), (5,2) and
    // (5,9), the search for body 5 lands on (5,2), and `IsOf` ends the run at the next body.
    All::const_iterator First(const btBroadphaseProxy& body) const { return m_all.lower_bound({body.getUid(), 0}); }
    bool IsOf(const btBroadphaseProxy& body, All::const_iterator entry) const {
        return entry != m_all.end() && entry->first.first == body.getUid();
    }

    All m_all;  // each pair twice, by the numbers of one and of the other
};

/// Bullet searches the list of all bodies that move for each one that leaves. Here each knows its index in it.
class DynamicsWorld final : public btDiscreteDynamicsWorld {
public:
    using btDiscreteDynamicsWorld::addRigidBody;
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

    void addRigidBody(btRigidBody* body) override {
        btDiscreteDynamicsWorld::addRigidBody(body);
        // The base class has just appended the body unless it is static, so its index is the last
        // one. Nothing else may set the user index.
        body->setUserIndex(body->isStaticObject() ? -1 : m_nonStaticRigidBodies.size() - 1);
    }

    void removeRigidBody(btRigidBody* body) override {
        if (const int index = body->getUserIndex(); index >= 0) {
            // The last body fills the gap, so no others move: removing B from A, B, C, D leaves A,
            // D, C, and D takes index 1. If the body is itself the last, it is only popped.
            btRigidBody* const last = m_nonStaticRigidBodies[m_nonStaticRigidBodies.size() - 1];
            last->setUserIndex(index);
            m_nonStaticRigidBodies[index] = last;
            m_nonStaticRigidBodies.pop_back();
        }
        // Calls past the removal in `btDiscreteDynamicsWorld`, which would search the list after
        // all.
        btCollisionWorld::removeCollisionObject(body);
    }
};

}  // namespace

// Each member is built from those above it and destroyed before them, so their order matters.
struct Simulation::Engine {
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    Neighbours neighbours;
    btDbvtBroadphase broadphase{&neighbours};
    btSequentialImpulseConstraintSolver solver;
    DynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
};

Simulation::Simulation() : m_engine(std::make_unique<Engine>()) {
    gDeactivationTime = 0.5f;
    gCompoundChildShapePairCallback = MayMeet;
    gCompoundCompoundChildShapePairCallback = MayMeet;
    m_engine->world.setForceUpdateAllAabbs(false);  // those of fixed colliders are looked after
    m_engine->world.getSolverInfo().m_splitImpulsePenetrationThreshold = 0;  // what overlaps is parted without a kick
}

Simulation::~Simulation() = default;

void Simulation::Add(Body& body) {
    auto actor = std::make_unique<BodyActor>(m_engine->world, body);
    body.m_actor = actor.get();
    m_bodies.Add(std::move(actor));
}

void Simulation::Remove(Body& body) {
    m_bodies.Remove(*std::exchange(body.m_actor, nullptr));
}

// Leaves the collider with a carrier, a fixed actor or neither: a trigger, or one that is not
// there, loses both. It leaves an old carrier before it joins another. A fixed actor is rebuilt
// for a new shape, and otherwise only moved.
void Simulation::Follow(PlacedCollider& collider) {
    const bool isSolid = collider.IsThere() && !collider.isTrigger;
    BodyActor* const carrier = isSolid && collider.body ? collider.body->m_actor : nullptr;
    if (collider.carrier && collider.carrier != carrier) {
        collider.carrier->Remove(collider);
    }
    collider.carrier = carrier;
    if (carrier) {
        carrier->Follow(collider);
    }
    if (!isSolid || carrier) {
        collider.fixed.reset();
    } else if (!collider.fixed || collider.isReshaped) {
        collider.fixed = std::make_unique<FixedActor>(m_engine->world, collider);
    } else {
        collider.fixed->Move();
    }
    collider.isReshaped = false;
}

void Simulation::Step(float seconds, bool isHeld) {
    const auto moves = [isHeld](const auto& actor) { return !isHeld || !actor->IsFree(); };
    bool isAnyFree = false;
    for (const auto& actor : m_bodies) {
        actor->RememberPose();
    }
    for (const auto& actor : m_bodies | std::views::filter(moves)) {
        actor->BeginStep(seconds);
        isAnyFree = isAnyFree || actor->IsFree();
    }
    // When nothing free moves, the list stays empty but `m_touching` is kept, so pairs that
    // touched before a hold do not meet again after it.
    m_meetings.clear();
    if (isAnyFree) {
        // With zero substeps, Bullet takes one step of exactly `seconds`.
        m_engine->world.stepSimulation(seconds, 0);
        FindMeetings(seconds);
    }
    for (const auto& actor : m_bodies | std::views::filter(moves)) {
        actor->EndStep();
    }
}

void Simulation::Show(float share) {
    for (const auto& actor : m_bodies) {
        actor->Show(share);
    }
}

void Simulation::EndShow() {
    for (const auto& actor : m_bodies) {
        actor->EndShow();
    }
}

void Simulation::FindMeetings(float seconds) {
    m_found.clear();
    btPersistentManifold** const manifolds = m_engine->dispatcher.getInternalManifoldPointer();
    for (int i = 0; i < m_engine->dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *manifolds[i];
        for (int point = 0; point < manifold.getNumContacts(); ++point) {
            LookAt(manifold.getContactPoint(point), *manifold.getBody0(), *manifold.getBody1(), seconds);
        }
    }
    // Sorted for the binary search in the next step. Several contact points of a pair may leave
    // duplicates, which do not disturb that search.
    std::ranges::sort(m_found);
    std::swap(m_touching, m_found);
    std::ranges::sort(m_meetings, {}, [](const Meeting& meeting) {
        return Pair(meeting.one->InstanceId(), meeting.other->InstanceId());
    });
}

// A contact may lie ahead: then they met if they were fast enough to get there within the step. They part once there is
// a clear gap, so that what rests on another is not struck again and again.
void Simulation::LookAt(const btManifoldPoint& contact, const btCollisionObject& first, const btCollisionObject& second,
                        float seconds) {
    constexpr float Reached = 0.001f;
    constexpr float Parted = 0.005f;
    const Actor& firstActor = Actor::Of(first);
    const Actor& secondActor = Actor::Of(second);
    PlacedCollider* one = &firstActor.PartAt(contact.getPositionWorldOnA());
    PlacedCollider* other = &secondActor.PartAt(contact.getPositionWorldOnB());
    btVector3 relativeVelocity = secondActor.VelocityBefore() - firstActor.VelocityBefore();
    // The normal points from the second body to the first, so a positive product means that they
    // close in. The swap below turns the velocity but not the normal, so this comes first.
    const float approach = std::max(relativeVelocity.dot(contact.m_normalWorldOnB), 0.0f);
    if (one->owner.InstanceId() > other->owner.InstanceId()) {
        std::swap(one, other);
        relativeVelocity = -relativeVelocity;
    }
    const Pair pair(one->owner.InstanceId(), other->owner.InstanceId());
    const bool wasTouching = std::ranges::binary_search(m_touching, pair);
    // Closing in at 2 m/s in a step of 0.01 s, a new pair counts up to 0.021 m ahead; one that
    // touched before counts up to 0.005 m. Overlaps have negative distances and pass.
    if (contact.getDistance() > (wasTouching ? Parted : Reached + approach * seconds)) {
        return;
    }
    if (!wasTouching && std::ranges::find(m_found, pair) == m_found.end()) {
        m_meetings.push_back({&one->owner, &other->owner, FromBullet(relativeVelocity)});
    }
    m_found.push_back(pair);
}

}  // namespace Host::Physics
