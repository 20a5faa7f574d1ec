/*
 * Turns a collider's fields and transform into a Bullet shape, with its pose and bounds in the
 * world. `Refresh` does the work: it builds the shape anew only after `Outdate` or a change of
 * scale, but computes the pose on each call. The two `ShapeOf` functions choose the shape and
 * return null for a collider without a size, which `IsThere` then reports.
 */
#include "host/physics/PlacedCollider.h"

#include "host/base/Finite.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Actor.h"
#include "host/physics/Body.h"
#include "host/physics/CapsuleMover.h"
#include "host/physics/Collider.h"
#include "host/picture/meshes/Mesh.h"

#include <algorithm>

namespace Host::Physics {
namespace {

Shape ShapeOf(const Mesh& mesh, const glm::vec3& scale, bool isFilled) {
    std::vector<glm::vec3> points = mesh.Vertices();
    std::vector<std::uint32_t> triangles = mesh.Shape().triangles.Get();
    if (triangles.empty() || scale == glm::vec3(0)) {
        return nullptr;
    }
    for (glm::vec3& point : points) {
        point *= scale;
    }
    // A hull needs only the points. The triangles and their order no longer matter, so this comes
    // before the reversal.
    if (isFilled) {
        return MakeHull(points);
    }
    if (scale.x * scale.y * scale.z < 0) {  // a mirrored mesh would be inside out
        // Each negative factor mirrors once, so two cancel out: (-1, 1, 1) reverses, (-1, -1, 1)
        // does not. Reversing the whole list turns every triangle, as 0 1 2 3 4 5 becomes 5 4 3 2
        // 1 0.
        std::ranges::reverse(triangles);
    }
    return MakeMesh(points, triangles);
}

Shape ShapeOf(const Collider& collider, const glm::vec3& scale, bool isFilled) {
    const glm::vec3 stretch = glm::abs(scale);
    switch (collider.Shape()) {
        case ColliderShape::Box: {
            const glm::vec3 size = glm::abs(collider.Size()) * stretch;
            return size == glm::vec3(0) ? nullptr : MakeBox(size);
        }
        case ColliderShape::Sphere: {
            // A sphere cannot be stretched into an ellipsoid, so the largest factor counts: radius
            // 1 at scale (1, 3, 2) gives 3.
            const float radius = collider.Radius() * std::max({stretch.x, stretch.y, stretch.z});
            return radius > 0 ? MakeSphere(radius) : nullptr;
        }
        case ColliderShape::Capsule: {
            const float radius = collider.Radius() * std::max(stretch.x, stretch.z);
            return radius > 0 ? MakeCapsule(radius, collider.Height() * stretch.y) : nullptr;
        }
        case ColliderShape::Mesh: {
            const Ref<Mesh> mesh = collider.GetMesh();
            return mesh ? ShapeOf(*mesh, scale, isFilled) : nullptr;
        }
    }
    return nullptr;
}

/// But for the rounding that comes from turning.
bool IsSameScale(const glm::vec3& one, const glm::vec3& other) {
    // The tolerance is relative, so an axis whose scale was 0 must still be exactly 0.
    return glm::all(glm::lessThanEqual(glm::abs(one - other), glm::abs(other) * 1e-5f));
}

}  // namespace

PlacedCollider::PlacedCollider(Collider& owner_, List& changed)
    : PoseWatch(*owner_.Place(), changed), owner(owner_), isMover(dynamic_cast<CapsuleMover*>(&owner_)) {}

PlacedCollider::~PlacedCollider() {
    if (carrier) {
        carrier->Remove(*this);
    }
}

void PlacedCollider::Refresh() {
    const Transform& place = *owner.Place();
    const glm::vec3 scale = place.WorldScale();
    if (m_isOutdated || !IsSameScale(scale, m_scale)) {
        m_isOutdated = false;
        m_scale = scale;
        isTrigger = owner.IsTrigger() && !isMover;
        const Ref<Body> attached = owner.AttachedBody();
        body = attached && attached->IsActiveAndEnabled() ? attached.Get() : nullptr;
        // Triggers and bodies moved by forces get a filled hull, since Bullet's triangle meshes
        // are meant for things that forces do not move. `isTrigger` and `body` must be set before
        // this line.
        shape = ShapeOf(owner, scale, isTrigger || (body && !body->IsKinematic()));
        isReshaped = true;
        if (shape) {
            // Lets code that gets only the Bullet shape find its way back to this collider.
            shape->setUserPointer(this);
        }
    }
    pose = ToBullet(place.PointToWorld(owner.Centre()), place.Rotation());
    if (shape) {
        shape->getAabb(pose, low, high);
    }
    if (shape && !(IsFinite(FromBullet(low)) && IsFinite(FromBullet(high)))) {
        Log::Error("The size of this collider is not a number, so nothing can touch it.", &owner);
        shape = nullptr;
    }
}

std::uint32_t PlacedCollider::LayerBit() const {
    return 1u << owner.Self()->Layer();
}

}  // namespace Host::Physics
