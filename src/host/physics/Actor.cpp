/*
 * Couples bodies and lone solid colliders to rigid bodies in a Bullet world. The parts of a body
 * form one compound shape around their common centre of mass, which is rebuilt at the start of a
 * step if parts or mass have changed. `BeginStep` hands velocities and poses to Bullet, and after
 * the simulation `EndStep` writes the result to the transform. It also notes the transform's
 * version, by which the next step recognises that something else has moved the object. Between
 * steps, `Show` blends the poses before and after the last one.
 */
#include "host/physics/Actor.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "host/physics/Body.h"
#include "host/physics/ColliderTree.h"
#include "host/physics/PhysicsWorld.h"
#include "host/physics/Queries.h"

#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <LinearMath/btTransformUtil.h>

#include <algorithm>

namespace Host::Physics {
namespace {

constexpr float Friction = 0.77f;  // of one surface; two of them make 0.6

btVector3 SizeOf(const btCollisionShape& shape) {
    btVector3 low;
    btVector3 high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    return high - low;
}

/// Tells a part that moved within its body from the rounding of one that moved along with it.
bool IsSame(const btTransform& one, const btTransform& other) {
    constexpr float Rounding = 2e-4f;
    const auto isNear = [](const btVector3& a, const btVector3& b) { return a.distance2(b) < Rounding * Rounding; };
    // Two rows of a rotation are enough, as the third follows from them.
    return isNear(one.getOrigin(), other.getOrigin()) && isNear(one.getBasis()[0], other.getBasis()[0]) &&
           isNear(one.getBasis()[1], other.getBasis()[1]);
}

}  // namespace

Actor::~Actor() {
    Leave();
}

void Actor::Make(btCollisionShape& shape, const btTransform& pose, float mass, const btVector3& inertia) {
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &shape, inertia);
    info.m_startWorldTransform = pose;
    info.m_friction = Friction;
    m_rigid = std::make_unique<btRigidBody>(info);
    // `Of` finds the actor through this pointer.
    m_rigid->setUserPointer(this);
    // `BeginFree` adds gravity to the velocity itself, for each body by its own setting. With the
    // world's gravity on top it would count twice.
    m_rigid->setFlags(BT_DISABLE_WORLD_GRAVITY);
}

void Actor::Leave() {
    if (m_rigid) {
        // Has to come before the removal, which takes away the broadphase box that the search
        // uses.
        WakeOthers();
        m_world.removeRigidBody(m_rigid.get());
        m_rigid.reset();
    }
}

void Actor::WakeOthers() const {
    struct Wake : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            static_cast<btCollisionObject*>(proxy->m_clientObject)->activate();  // ignored by all but free bodies
            return true;
        }
    } wake;
    // There is no proxy while the rigid body is outside the world, as with a kinematic body
    // without parts.
    if (const btBroadphaseProxy* const own = m_rigid->getBroadphaseProxy()) {
        m_world.getBroadphase()->aabbTest(own->m_aabbMin, own->m_aabbMax, wake);
    }
}

// ---- A solid collider without a body ----

FixedActor::FixedActor(btDiscreteDynamicsWorld& world, PlacedCollider& collider) : Actor(world), m_collider(collider) {
    Make(*collider.shape, collider.pose);
    m_world.addRigidBody(m_rigid.get());
    WakeOthers();
}

void FixedActor::Move() {
    // Wakes twice: first what touched the old place and may have lost its support, then what
    // touches the new one. The box must be updated in between, because the search goes by it.
    WakeOthers();
    m_rigid->setWorldTransform(m_collider.pose);
    m_world.updateSingleAabb(m_rigid.get());
    WakeOthers();
}

// ---- A body with its solid colliders ----

BodyActor::BodyActor(btDiscreteDynamicsWorld& world, Body& body)
    : Actor(world), m_body(body), m_knownPose(body.Place()->PoseVersion()), m_poseBefore(body.Place()->GetPose()) {}

BodyActor::~BodyActor() {
    for (const Part& part : m_parts) {
        part.collider->carrier = nullptr;
    }
}

bool BodyActor::IsFree() const {
    return !m_body.IsKinematic();
}

btTransform BodyActor::ObjectPose() const {
    return ToBullet(m_body.Position(), m_body.Rotation());
}

btTransform BodyActor::CentrePose() const {
    const btTransform pose = ObjectPose();
    // The rotation is the object's own; only the origin moves. With the object unrotated at (0, 1,
    // 0) and `m_centre` (0, 0.5, 0), the result is at (0, 1.5, 0).
    return btTransform(pose.getBasis(), pose * m_centre);
}

void BodyActor::Follow(PlacedCollider& collider) {
    // Relative to the object, the pose of a part that moves along stays the same but for rounding,
    // so ordinary movement causes no rebuild.
    const btTransform pose = ObjectPose().inverse() * collider.pose;
    const auto known = std::ranges::find(m_parts, &collider, &Part::collider);
    if (known == m_parts.end()) {
        m_parts.push_back({&collider, pose});
        m_isOutdated = true;
    } else if (collider.isReshaped || !IsSame(known->pose, pose)) {
        known->pose = pose;
        m_isOutdated = true;
    }
}

void BodyActor::Remove(const PlacedCollider& collider) {
    std::erase_if(m_parts, [&](const Part& part) { return part.collider == &collider; });
    m_isOutdated = true;
}

PlacedCollider& BodyActor::PartAt(const btVector3& point) const {
    const auto distance = [&](const Part& part) {
        // A single part needs no distance query. There must be at least one part, or there is no
        // nearest to return.
        return m_parts.size() == 1 ? 0 : ClosestPoint(point, part.collider->Solid()).distance2(point);
    };
    return *std::ranges::min_element(m_parts, {}, distance)->collider;
}

// Its mass is spread over the parts by their size.
void BodyActor::FindCentre() {
    btVector3 centre(0, 0, 0);
    float whole = 0;
    for (const Part& part : m_parts) {
        const btVector3 size = SizeOf(*part.collider->shape);
        // The volume of the bounding box serves as weight: volumes 1 and 3 at x = 0 and x = 4 give
        // a centre at x = 3. The lower limit lets flat shapes count too.
        const float weight = std::max(size.x() * size.y() * size.z(), 1e-9f);
        centre += part.pose.getOrigin() * weight;
        whole += weight;
    }
    m_centre = whole > 0 ? centre / whole : centre;
}

glm::vec3 BodyActor::Centre() {
    PhysicsWorld::Running().Colliders();
    // The flag stays set, since only the centre is brought up to date here and the next step still
    // has to rebuild the shape.
    if (m_isOutdated) {
        FindCentre();
    }
    return FromBullet(CentrePose().getOrigin());
}

void BodyActor::Rebuild() {
    // The old rigid body refers to the old compound shape, so it must go before that is replaced.
    Leave();
    m_isOutdated = false;
    FindCentre();
    m_compound = std::make_unique<btCompoundShape>();
    for (const Part& part : m_parts) {
        // Bullet takes the origin of a shape as its centre of mass, so the parts are shifted to
        // put the centre there.
        const btVector3 place = part.pose.getOrigin() - m_centre;
        m_compound->addChildShape(btTransform(part.pose.getBasis(), place), part.collider->shape.get());
    }
    if (IsFree()) {
        btVector3 inertia(0, 0, 0);
        m_compound->calculateLocalInertia(m_body.Mass(), inertia);
        Make(*m_compound, CentrePose(), m_body.Mass(), inertia);
        // The root of the mean inertia per mass. A solid cube of 1 m and 1 kg has 1/6 about each
        // axis, which gives about 0.41 m. The lower limit keeps the division in `BeginFree`
        // finite.
        m_spread = std::max(std::sqrt((inertia.x() + inertia.y() + inertia.z()) / (3 * m_body.Mass())), 1e-3f);
        const btVector3 size = SizeOf(*m_compound);
        m_radius = 0.45f * size[size.minAxis()];  // a ball that just fits would graze the floor
    } else {
        Make(*m_compound, CentrePose());
        m_rigid->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
    }
    // A free body falls even without parts, but a kinematic one without them has nothing to hit.
    if (IsFree() || !m_parts.empty()) {
        m_world.addRigidBody(m_rigid.get());
    }
}

void BodyActor::RememberPose() {
    m_poseBefore = m_body.Place()->GetPose();
}

void BodyActor::BeginStep(float seconds) {
    const float mass = IsFree() ? m_body.Mass() : 0;
    // The exchange stands first so that the new mass is noted even if parts are outdated too;
    // otherwise the next step would rebuild again. Switching between kinematic and free also shows
    // here, as the mass changes from or to 0.
    if (std::exchange(m_mass, mass) != mass || m_isOutdated) {
        Rebuild();
    }
    IsFree() ? BeginFree(seconds) : BeginKinematic(seconds);
}

void BodyActor::BeginFree(float seconds) {
    const bool isCarried = m_body.Place()->PoseVersion() != m_knownPose;
    const bool isPushed = std::exchange(m_body.m_isPushed, false);
    m_velocityBefore = ToBullet(m_body.m_velocity);
    if (isCarried) {
        WakeOthers();
        m_rigid->setCenterOfMassTransform(CentrePose());
    }
    if (isCarried || isPushed) {
        m_rigid->activate();
    } else if (!m_rigid->isActive()) {
        return;
    }
    const glm::vec3 acceleration = m_body.m_acceleration + (m_body.UsesGravity() ? Gravity : glm::vec3(0));
    // With a drag of 2 and a step of 0.02 s, the factor is 0.96, so 10 m/s become 9.6. The limit
    // at 0 keeps a strong drag from reversing the movement.
    m_rigid->setLinearVelocity(
        ToBullet((m_body.m_velocity + acceleration * seconds) * std::max(1 - m_body.Drag() * seconds, 0.0f)));
    m_rigid->setAngularVelocity(
        ToBullet(m_body.m_angularVelocity * std::max(1 - m_body.AngularDrag() * seconds, 0.0f)));
    m_body.m_acceleration = glm::vec3(0);

    // Solves half the squared speed for the speed: a threshold of 0.005 gives 0.1 m/s. Divided by
    // the spread, it is the turning speed at which the mass moves about as fast.
    const float restlessSpeed = std::sqrt(2 * m_body.SleepThreshold());
    m_rigid->setSleepingThresholds(restlessSpeed, restlessSpeed / m_spread);
}

/// What moves further in one step than it is thick can miss a thin wall. So the ball at its core goes no further than
/// up to the wall, just far enough to touch it, and the next step stops it there.
btVector3 BodyActor::PlaceBeforeWalls(const btTransform& from, const btVector3& to, float radius) const {
    constexpr float Overlap = 0.001f;
    const btVector3 way = to - from.getOrigin();
    const float length = way.length();
    if (m_parts.empty() || length <= radius) {
        return to;
    }
    PhysicsWorld& world = PhysicsWorld::Running();
    const btSphereShape core(radius);
    float freeLength = length;
    world.Colliders().ForEachAlong(from.getOrigin(), way / length, length, radius, [&](const PlacedCollider& other) {
        if (!other.isTrigger && other.body != &m_body && world.MayTouch(*m_parts.front().collider, other)) {
            // Casts only as far as the nearest hit so far, so a later hit can only shorten the
            // way.
            const auto hit = CastShape(core, from, way / length, freeLength, other.Solid());
            freeLength = hit ? hit->distance : freeLength;
        }
        return freeLength;
    });
    // For a way of 0.5 m with a hit at 0.3 m, the share is 0.301 / 0.5 = 0.602.
    return freeLength < length ? from.getOrigin() + way * ((freeLength + Overlap) / length) : to;
}

// Bullet works out how fast it moves from where it was and where it is.
void BodyActor::BeginKinematic(float seconds) {
    Transform& place = *m_body.Place();
    const bool isCarried = place.PoseVersion() != m_knownPose;
    // Taken after any teleport but before the goals of `MoveTo` and `TurnTo` are applied, so only
    // these give the body a speed.
    const btTransform from = CentrePose();
    if (const auto position = std::exchange(m_body.m_nextPosition, {})) {
        place.SetPosition(*position);
    }
    if (const auto rotation = std::exchange(m_body.m_nextRotation, {})) {
        place.SetRotation(*rotation);
    }
    const btTransform to = CentrePose();

    btVector3 angularSpeed;
    btTransformUtil::calculateVelocity(from, to, seconds, m_velocityBefore, angularSpeed);
    m_body.m_velocity = FromBullet(m_velocityBefore);
    m_body.m_angularVelocity = FromBullet(angularSpeed);
    m_body.m_isAsleep = !isCarried && from == to;
    m_rigid->setInterpolationWorldTransform(from);
    m_rigid->setWorldTransform(to);
    m_rigid->setLinearVelocity(m_velocityBefore);
    m_rigid->setAngularVelocity(angularSpeed);
    m_rigid->forceActivationState(m_body.m_isAsleep ? ISLAND_SLEEPING : ACTIVE_TAG);
    if (!m_body.m_isAsleep && m_rigid->isInWorld()) {
        WakeOthers();
        m_world.updateSingleAabb(m_rigid.get());  // no step does that while all bodies are kinematic
    }
}

void BodyActor::EndStep() {
    // The second condition lets a body that has just fallen asleep through once more, to store its
    // last pose and its sleep.
    if (IsFree() && (m_rigid->isActive() || !m_body.m_isAsleep)) {
        btTransform centre = m_rigid->getWorldTransform();
        // What touches a wall already is stopped by the simulation. Where an edge strikes first, that can fail, and the
        // wall then stops a smaller ball.
        for (float radius = m_radius; radius > m_radius / 10; radius /= 2) {
            // The transform still holds the pose before the step, so each try starts there and can
            // only shorten what the last one left. Four radii are tried, down to an eighth.
            centre.setOrigin(PlaceBeforeWalls(CentrePose(), centre.getOrigin(), radius));
        }
        m_rigid->setWorldTransform(centre);
        // Back from the centre of mass to the object's origin.
        const btVector3 position = centre * -m_centre;
        m_body.Place()->SetPose({FromBullet(position), FromBullet(centre.getRotation())});
        m_body.m_velocity = FromBullet(m_rigid->getLinearVelocity());
        m_body.m_angularVelocity = FromBullet(m_rigid->getAngularVelocity());
        m_body.m_isAsleep = !m_rigid->isActive();
    }
    // Comes last, because the `SetPose` above must not look like a teleport to the next step.
    m_knownPose = m_body.Place()->PoseVersion();
}

void BodyActor::Show(float share) {
    Transform& place = *m_body.Place();
    const Pose pose = place.GetPose();
    const bool hasMoved = pose.position != m_poseBefore.position || pose.rotation != m_poseBefore.rotation;
    if (hasMoved && m_body.IsShownBetweenSteps() && place.PoseVersion() == m_knownPose) {
        // From 1.0 to 1.2 with a share of 0.25, it is shown at 1.05.
        m_shown.emplace(place, Pose{Lerp(m_poseBefore.position, pose.position, share),
                                    Slerp(m_poseBefore.rotation, pose.rotation, share)});
    }
}

}  // namespace Host::Physics
