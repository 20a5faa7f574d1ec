// Where a scene object stands: its pose, its parent and its children.
//
//     Place()->SetPosition(door->Place()->PointToWorld({0, 0, 1}));
//     hand->Place()->SetParent(arm->Place(), false);          // keeps the local pose
//
// Left-handed: x to the right, y up, z forward. Angles are in degrees; Euler angles turn about z, then x, then y.
// Points and poses are in world space unless a name says otherwise.
#pragma once

#include "host/base/IndexedList.h"
#include "host/base/Pose.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <span>

namespace Host {

class PoseWatch;

/// The axes along which a movement is given: the object's own, or the world's.
HOST_ENUM(Space, Own, World)

class Transform final : public Component {
    HOST_TYPE(Transform, Component)

    std::size_t m_siblingIndex = 0;

public:
    /// The children of one parent, or the roots of a scene.
    using List = IndexedList<Transform*, &Transform::m_siblingIndex>;

    // ---- Pose ----

    glm::vec3 Position() const;
    glm::quat Rotation() const;
    glm::vec3 EulerAngles() const;
    Pose GetPose() const { return {Position(), Rotation()}; }
    void SetPosition(const glm::vec3& position);
    void SetRotation(const glm::quat& rotation);
    void SetEulerAngles(const glm::vec3& degrees);
    void SetPose(const Pose& pose);

    glm::vec3 LocalPosition() const { return m_localPosition; }
    glm::quat LocalRotation() const { return m_localRotation; }
    glm::vec3 LocalEulerAngles() const;
    Pose LocalPose() const { return {m_localPosition, m_localRotation}; }
    void SetLocalPosition(const glm::vec3& position);
    void SetLocalRotation(const glm::quat& rotation);
    void SetLocalEulerAngles(const glm::vec3& degrees);
    void SetLocalPose(const Pose& pose);

    glm::vec3 LocalScale() const { return m_localScale; }
    void SetLocalScale(const glm::vec3& scale);

    /// The scale in world space. Only approximate if a parent is rotated and scaled unevenly.
    glm::vec3 WorldScale() const;

    glm::vec3 Right() const;
    glm::vec3 Up() const;
    glm::vec3 Forward() const;
    void SetForward(const glm::vec3& direction);

    // ---- Between local and world space: points, directions (length 1 stays 1), and vectors, which are scaled ----

    glm::vec3 PointToWorld(const glm::vec3& localPoint) const;
    glm::vec3 PointToLocal(const glm::vec3& point) const;
    glm::vec3 DirectionToWorld(const glm::vec3& localDirection) const;
    glm::vec3 DirectionToLocal(const glm::vec3& direction) const;
    glm::vec3 VectorToWorld(const glm::vec3& localVector) const;
    glm::vec3 VectorToLocal(const glm::vec3& vector) const;
    const glm::mat4& LocalToWorld() const;

    /// Along an axis that is scaled to 0, the result is 0.
    glm::mat4 WorldToLocal() const;

    // ---- Moving ----

    void Translate(const glm::vec3& offset, Space space = Space::Own);
    void Turn(const glm::vec3& eulerDegrees, Space space = Space::Own);
    void TurnAbout(const glm::vec3& point, const glm::vec3& axis, float degrees);

    /// Turns the forward axis towards `point`, with the up axis as near to `up` as that allows.
    void LookAt(const glm::vec3& point, const glm::vec3& up = {0, 1, 0});

    /// Whether the world pose has changed since the last call, by a parent too. The first call returns true.
    bool TakeChanged();

    /// A number that changes whenever the world pose has changed. Unlike `TakeChanged`, it serves several observers.
    std::uint32_t PoseVersion() const;

    // ---- Hierarchy ----

    /// The parent; empty for a root.
    Ref<Transform> Parent() const;

    /// Makes this the last child of `parent`, or a root without one. Keeps its pose in the world, or its local pose if
    /// `keepWorld` is false. Throws if `parent` lies below this transform.
    void SetParent(const Ref<Transform>& parent, bool keepWorld = true);

    /// The children in their order. Valid until the next change of the hierarchy.
    std::span<Transform* const> Children() const { return m_children.All(); }

    /// Returns a child by its name, or one further down by its path: "Arm/Hand". Empty if there is none.
    Ref<Transform> Child(std::string_view path) const;

    /// Whether this transform lies below `other` or is `other` itself.
    bool IsBelow(const Transform& other) const;

    /// The index among the children of the parent, or among the roots of the scene.
    int SiblingIndex() const;

    /// Moves the transform to this index among its siblings. An index past the end makes it the last.
    void SetSiblingIndex(int index);

private:
    friend class Assembly;
    friend class Destruction;
    friend class Lifecycle;
    friend class PoseWatch;
    friend class SceneObject;

    List& Siblings() const;
    void Freeze();
    void Change();
    void Resolve() const;

    glm::vec3 m_localPosition{0, 0, 0};
    glm::vec3 m_localScale{1, 1, 1};
    glm::quat m_localRotation{1, 0, 0, 0};

    // The world pose, worked out when it is first needed. If it is not resolved here, it is not resolved further down
    // either.
    mutable bool m_isResolved = false;
    mutable glm::quat m_rotation{1, 0, 0, 0};
    mutable glm::mat4 m_localToWorld{1};
    std::uint32_t m_version = 1;
    std::uint32_t m_takenVersion = 0;

    PoseWatch* m_watches = nullptr;  // the first of a chain
    Transform* m_parent = nullptr;
    List m_children;
};

}  // namespace Host
