/*
 * Keeps the settings of a collider and passes their changes on to its entry in the physics world,
 * which exists only from OnEnabled to OnDisabled. Setters merely mark that entry as changed, and
 * Placed has the world take in such changes before the entry is read. Bounds, nearest point and
 * triangles come from the entry; the latter two build a temporary one when there is none. Contact
 * streams are created at the first request.
 */
#include "host/physics/Collider.h"

#include "host/base/Errors.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/physics/ContactStreams.h"
#include "host/physics/PhysicsWorld.h"
#include "host/physics/PlacedCollider.h"
#include "host/physics/Queries.h"
#include "host/picture/meshes/Mesh.h"

namespace Host {
namespace {

/// A collider that is off, in the shape and place that it would have.
struct AsIfOn {
    // Refreshed right here, because no world does it: changes are noted in a list of its own.
    explicit AsIfOn(const Collider& collider) : placed(const_cast<Collider&>(collider), noted) { placed.Refresh(); }

    // Must stay above `placed`, whose constructor receives it; members are destroyed in reverse,
    // so the list also outlives its user.
    PoseWatch::List noted;
    Physics::PlacedCollider placed;
};

}  // namespace

// Defined here, as is the destructor, because the header only declares the types behind the two
// unique pointers, and destroying them needs the full definitions.
Collider::Collider() = default;

Collider::~Collider() = default;

void Collider::OnEnabled() {
    m_placed = PhysicsWorld::Running().Add(*this);
}

void Collider::OnDisabled() {
    // The move leaves `m_placed` null, which the other methods take to mean that the collider is
    // off.
    PhysicsWorld::Running().Remove(std::move(m_placed));
}

void Collider::OnParentChanged() {
    // Under another parent, a different body may be the nearest one above.
    Outdate();
}

void Collider::Outdate() {
    // While it is off there is nothing to mark: OnEnabled creates a new entry later.
    if (m_placed) {
        m_placed->Outdate();
    }
}

void Collider::Demand(bool isRightShape, std::string_view member) const {
    // Callers check this before they touch the field, so SetRadius on a box throws and leaves
    // `m_radius` as it was.
    if (!isRightShape) {
        throw InvalidOperationException(
            fmt::format("The collider \"{}\" is a {} and has no {}.", ObjectName(), EnumText(m_shape), member));
    }
}

void Collider::SetShape(ColliderShape shape) {
    m_shape = shape;
    Outdate();
}

void Collider::SetIsTrigger(bool isTrigger) {
    m_isTrigger = isTrigger;
    Outdate();
}

void Collider::SetCentre(const glm::vec3& centre) {
    m_centre = centre;
    if (m_placed) {
        m_placed->Note();  // it has moved, but keeps its shape
    }
}

glm::vec3 Collider::Size() const {
    Demand(m_shape == ColliderShape::Box, "size");
    return m_size;
}

void Collider::SetSize(const glm::vec3& size) {
    Demand(m_shape == ColliderShape::Box, "size");
    m_size = size;
    Outdate();
}

float Collider::Radius() const {
    Demand(m_shape == ColliderShape::Sphere || m_shape == ColliderShape::Capsule, "radius");
    return m_radius;
}

void Collider::SetRadius(float radius) {
    Demand(m_shape == ColliderShape::Sphere || m_shape == ColliderShape::Capsule, "radius");
    m_radius = radius;
    Outdate();
}

float Collider::Height() const {
    Demand(m_shape == ColliderShape::Capsule, "height");
    return m_height;
}

void Collider::SetHeight(float height) {
    Demand(m_shape == ColliderShape::Capsule, "height");
    m_height = height;
    Outdate();
}

const Physics::PlacedCollider* Collider::Placed() const {
    if (!m_placed) {
        return nullptr;
    }
    // Called for its effect, not its result: it applies all noted changes. Without it, a size set
    // just before would be missing from the answer.
    PhysicsWorld::Running().Colliders();
    return m_placed->IsThere() ? m_placed.get() : nullptr;
}

Ref<Mesh> Collider::GetMesh() const {
    Demand(m_shape == ColliderShape::Mesh, "mesh");
    return m_mesh;
}

void Collider::SetMesh(const Ref<Mesh>& mesh) {
    Demand(m_shape == ColliderShape::Mesh, "mesh");
    m_mesh = mesh;
    Outdate();
}

Ref<Body> Collider::AttachedBody() const {
    return Self()->GetAbove<Body>(Inactive::Include);
}

Bounds Collider::WorldBounds() const {
    const Physics::PlacedCollider* const placed = Placed();
    return placed ? Bounds{Physics::FromBullet(placed->low), Physics::FromBullet(placed->high)} : Bounds();
}

glm::vec3 Collider::ClosestPoint(const glm::vec3& point) const {
    const auto closestOn = [&](const Physics::PlacedCollider& placed) {
        return Physics::FromBullet(Physics::ClosestPoint(Physics::ToBullet(point), placed.Solid()));
    };
    if (const Physics::PlacedCollider* const placed = Placed()) {
        return closestOn(*placed);
    }
    const AsIfOn off(*this);
    // Without a size there is no solid to measure from, so the answer is the collider's centre in
    // the world.
    return off.placed.IsThere() ? closestOn(off.placed) : Place()->PointToWorld(m_centre);
}

std::vector<glm::vec3> Collider::Triangles() const {
    if (const Physics::PlacedCollider* const placed = Placed()) {
        return Physics::TrianglesOf(placed->Solid());
    }
    const AsIfOn off(*this);
    return off.placed.IsThere() ? Physics::TrianglesOf(off.placed.Solid()) : std::vector<glm::vec3>();
}

Physics::ContactStreams& Collider::Streams() const {
    // ContactStreams::Of only looks and never creates, so a collider that nobody listens to has no
    // streams.
    if (!m_streams) {
        m_streams = std::make_unique<Physics::ContactStreams>();
    }
    return *m_streams;
}

Observable<Ref<Collider>> Collider::EnteredAsObservable() const {
    return Streams().entered;
}

Observable<Ref<Collider>> Collider::InsideAsObservable() const {
    return Streams().inside;
}

Observable<Ref<Collider>> Collider::LeftAsObservable() const {
    return Streams().left;
}

Observable<Strike> Collider::StruckAsObservable() const {
    return Streams().struck;
}

}  // namespace Host
