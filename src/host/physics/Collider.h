// The physical shape of an object. A solid collider stops bodies; a trigger only reports what touches it. Rays hit
// both.
//
//     const auto zone = lamp->Add<Host::Collider>();
//     zone->SetShape(Host::ColliderShape::Sphere);
//     zone->SetRadius(0.3f);
//     zone->SetIsTrigger(true);
//     zone->EnteredAsObservable().Subscribe([this](const Host::Ref<Host::Collider>& hand) { Light(); }).AddTo(this);
//
// It follows the position, rotation and scale of its transform. A collider of zero size touches nothing. Components can
// implement `ContactReceiver` to be notified of contacts.
//
// This folder is the physics. A `Body` lets colliders move, `CapsuleMover` moves characters, and Queries.h has raycasts
// and overlap tests.
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"
#include "host/physics/ContactReceiver.h"
#include "host/streams/Stream.h"

#include <memory>
#include <optional>

namespace Host {

class Body;
class Mesh;
struct RayHit;

namespace Physics {
struct ContactStreams;
struct PlacedCollider;
}  // namespace Physics

HOST_ENUM(ColliderShape, Box, Sphere, Capsule, Mesh)

class Collider : public Component {
    HOST_TYPE(Collider, Component, HOST_FIELD(m_shape), HOST_FIELD(m_centre), HOST_FIELD(m_size), HOST_FIELD(m_radius),
              HOST_FIELD(m_height), HOST_FIELD(m_mesh), HOST_FIELD(m_isTrigger))

public:
    Collider();
    ~Collider() override;

    ColliderShape Shape() const { return m_shape; }
    void SetShape(ColliderShape shape);

    bool IsTrigger() const { return m_isTrigger; }
    void SetIsTrigger(bool isTrigger);

    glm::vec3 Centre() const { return m_centre; }
    void SetCentre(const glm::vec3& centre);

    // ---- Dimensions in local units. Each throws for shapes other than those named ----

    glm::vec3 Size() const;  // Box
    void SetSize(const glm::vec3& size);
    float Radius() const;  // Sphere, Capsule
    void SetRadius(float radius);
    float Height() const;  // Capsule: along y, including its round ends
    void SetHeight(float height);

    /// The mesh of the shape `Mesh`. Later changes of the mesh have no effect. Only the front of its triangles is hit.
    /// For triggers and freely moving bodies, the convex hull of the mesh is used instead.
    Ref<Mesh> GetMesh() const;
    void SetMesh(const Ref<Mesh>& mesh);

    // ---- In the world ----

    /// The body that moves the collider: that on its object, or the nearest one above. Empty if there is none.
    Ref<Body> AttachedBody() const;

    /// The bounds in the world. Empty while the collider is off.
    Bounds WorldBounds() const;

    /// Returns the point of the collider that is nearest to `point`, or `point` itself if it lies inside. Also works
    /// while the collider is off.
    glm::vec3 ClosestPoint(const glm::vec3& point) const;

    /// Returns the surface as triangles: three corners each, clockwise as seen from outside. Round shapes are
    /// approximated. Also works while the collider is off.
    std::vector<glm::vec3> Triangles() const;

    /// Casts a ray against this collider only. Otherwise like `Physics::Cast`.
    std::optional<RayHit> Cast(const Ray& ray, float length) const;

    // ---- The events of `ContactReceiver` as streams, for code on other objects ----

    Observable<Ref<Collider>> EnteredAsObservable() const;
    Observable<Ref<Collider>> InsideAsObservable() const;
    Observable<Ref<Collider>> LeftAsObservable() const;
    Observable<Strike> StruckAsObservable() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

    /// Its up-to-date representation in the physics. Null while it is off or has no size.
    const Physics::PlacedCollider* Placed() const;

private:
    friend class Body;
    friend struct Physics::ContactStreams;

    void Demand(bool isRightShape, std::string_view member) const;

    /// Marks it as changed, after a change of its shape or of the body that it belongs to.
    void Outdate();
    Physics::ContactStreams& Streams() const;

    ColliderShape m_shape = ColliderShape::Box;
    bool m_isTrigger = false;
    glm::vec3 m_centre{0};
    glm::vec3 m_size{1};
    float m_radius = 0.5f;
    float m_height = 2;
    Ref<Mesh> m_mesh;

    std::unique_ptr<Physics::PlacedCollider> m_placed;  // null while it is off
    mutable std::unique_ptr<Physics::ContactStreams> m_streams;
};

}  // namespace Host
