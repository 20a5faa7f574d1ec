// The form of a thing: solid, so that bodies stop at it, or a trigger, which only notices. Rays hit both.
//
//     const auto zone = lamp->Add<Host::Collider>();
//     zone->SetShape(Host::ColliderShape::Sphere);
//     zone->SetRadius(0.3f);
//     zone->SetIsTrigger(true);
//     zone->EnteredAsObservable().Subscribe([this](const Host::Ref<Host::Collider>& hand) { Light(); }).AddTo(this);
//
// It follows its transform's pose and scale. A collider of zero size touches nothing. Components that want to hear of
// contacts implement `ContactReceiver`.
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

    // ---- Only for the shapes named; an error for others ----

    glm::vec3 Size() const;  // Box
    void SetSize(const glm::vec3& size);
    float Radius() const;  // Sphere, Capsule
    void SetRadius(float radius);
    float Height() const;  // Capsule: along y, its round ends included
    void SetHeight(float height);

    /// The mesh as it is when it is set. Rays and bodies meet its triangles from their front. A trigger, and a body
    /// that moves freely, take up all the space between its points instead.
    Ref<Mesh> GetMesh() const;
    void SetMesh(const Ref<Mesh>& mesh);

    // ---- In the world ----

    /// On its object, or on the nearest one above that has one.
    Ref<Body> AttachedBody() const;

    /// Empty while the collider is off.
    Bounds WorldBounds() const;

    /// The nearest point of the collider, also of one that is off: `point` itself when it lies inside.
    glm::vec3 ClosestPoint(const glm::vec3& point) const;

    /// Its surface, three corners to a triangle, clockwise as seen from outside. Round shapes come roughly; none come
    /// while it is off.
    std::vector<glm::vec3> Triangles() const;

    /// Tests this collider alone, by the rules of `Physics::Cast`.
    std::optional<RayHit> Cast(const Ray& ray, float length) const;

    // ---- What `ContactReceiver` tells, for users elsewhere ----

    Observable<Ref<Collider>> EnteredAsObservable() const;
    Observable<Ref<Collider>> InsideAsObservable() const;
    Observable<Ref<Collider>> LeftAsObservable() const;
    Observable<Strike> StruckAsObservable() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

    /// What stands for it in the physics, as it is now; null while it is off or has no size.
    const Physics::PlacedCollider* Placed() const;

private:
    friend class Body;
    friend struct Physics::ContactStreams;

    void Demand(bool isRightShape, std::string_view member) const;

    /// Its shape, or the body that it belongs to, has changed.
    void Outdate();
    Physics::ContactStreams& Streams() const;

    ColliderShape m_shape = ColliderShape::Box;
    bool m_isTrigger = false;
    glm::vec3 m_centre{0};
    glm::vec3 m_size{1};
    float m_radius = 0.5f;
    float m_height = 2;
    Ref<Mesh> m_mesh;

    std::unique_ptr<Physics::PlacedCollider> m_placed;  // while it is on
    mutable std::unique_ptr<Physics::ContactStreams> m_streams;
};

}  // namespace Host
