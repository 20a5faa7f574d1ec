/*
 * Keeps the local pose as the source and derives the world matrix and rotation from it on demand,
 * with a cache for both. Setters for the world pose convert to the parent's space and end in the
 * local setters, which mark this transform and what is resolved below it as stale. Readers of the
 * world pose go through `Resolve`, which brings the parents up to date first. Changes of the
 * hierarchy take another path, through `Lifecycle` and the lists of siblings.
 */
#include "host/objects/Transform.h"

#include "host/base/Errors.h"
#include "host/base/Finite.h"
#include "host/base/Math.h"
#include "host/objects/Lifecycle.h"
#include "host/objects/PoseWatch.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/objects/StructureWatch.h"

#include <fmt/format.h>

#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace Host {
namespace {

// Where a scale is zero, there is no way back: 0 instead of a division by it.
glm::vec3 Divided(const glm::vec3& vector, const glm::vec3& scale) {
    // (4, 4, 4) divided by (2, 0, 1) gives (2, 0, 4).
    const auto divided = [](float value, float by) { return by == 0.0f ? 0.0f : value / by; };
    return {divided(vector.x, scale.x), divided(vector.y, scale.y), divided(vector.z, scale.z)};
}

}  // namespace

// ---- The pose in the world, worked out when somebody asks ----

void Transform::Resolve() const {
    if (m_isResolved) {
        return;
    }
    // Scaling the columns of the rotation and putting the position into the last one equals
    // translation * rotation * scale: a point is scaled first and moved last.
    glm::mat4 local = glm::mat4_cast(m_localRotation);
    local[0] *= m_localScale.x;
    local[1] *= m_localScale.y;
    local[2] *= m_localScale.z;
    local[3] = glm::vec4(m_localPosition, 1);
    if (m_parent) {
        m_parent->Resolve();
        m_localToWorld = m_parent->m_localToWorld * local;
        // The rotation is multiplied apart from the matrix, so that it stays a pure rotation
        // whatever the scales are.
        m_rotation = m_parent->m_rotation * m_localRotation;
    } else {
        m_localToWorld = local;
        m_rotation = m_localRotation;
    }
    m_isResolved = true;
}

void Transform::Change() {
    // Nothing below an unresolved transform is resolved, so the walk can end here. Ten moves
    // between two readings therefore cost one walk, tell the watches once and raise the version
    // once.
    if (!m_isResolved) {
        return;
    }
    m_isResolved = false;
    ++m_version;
    for (PoseWatch* watch = m_watches; watch; watch = watch->m_next) {
        watch->Note();
    }
    for (Transform* const child : m_children) {
        child->Change();
    }
}

std::uint32_t Transform::PoseVersion() const {
    // Resolving arms `Change` again. Without it, a move after this call could find the transform
    // still unresolved and leave the number as it is.
    Resolve();
    return m_version;
}

bool Transform::TakeChanged() {
    const std::uint32_t version = PoseVersion();
    // The version starts at 1 and the taken one at 0, which makes the first call return true.
    return std::exchange(m_takenVersion, version) != version;
}

// ---- Pose ----

glm::vec3 Transform::Position() const {
    return LocalToWorld()[3];
}

glm::quat Transform::Rotation() const {
    Resolve();
    return m_rotation;
}

glm::vec3 Transform::EulerAngles() const {
    return Host::EulerAngles(Rotation());
}

glm::vec3 Transform::LocalEulerAngles() const {
    return Host::EulerAngles(m_localRotation);
}

void Transform::SetPosition(const glm::vec3& position) {
    SetLocalPosition(m_parent ? m_parent->PointToLocal(position) : position);
}

void Transform::SetRotation(const glm::quat& rotation) {
    // For a parent turned by 90 degrees about y and a wanted 120 about y, 30 remain as the local
    // rotation. Without a parent, the local setter does the normalising.
    SetLocalRotation(m_parent ? glm::inverse(m_parent->Rotation()) * Normalised(rotation) : rotation);
}

void Transform::SetEulerAngles(const glm::vec3& degrees) {
    SetRotation(EulerRotation(degrees));
}

void Transform::SetPose(const Pose& pose) {
    SetPosition(pose.position);
    SetRotation(pose.rotation);
}

void Transform::SetLocalPosition(const glm::vec3& position) {
    // Setting the same position again is no change: the cache stays, and neither version nor
    // watches notice.
    if (position != m_localPosition && CanTake(position, *this)) {
        m_localPosition = position;
        Change();
    }
}

void Transform::SetLocalRotation(const glm::quat& rotation) {
    const glm::quat normalised = Normalised(rotation);
    // Compared after normalising, so the length given does not matter. The quaternions q and -q
    // still count as different, although they turn alike.
    if (normalised != m_localRotation && CanTake(normalised, *this)) {
        m_localRotation = normalised;
        Change();
    }
}

void Transform::SetLocalEulerAngles(const glm::vec3& degrees) {
    SetLocalRotation(EulerRotation(degrees));
}

void Transform::SetLocalPose(const Pose& pose) {
    SetLocalPosition(pose.position);
    SetLocalRotation(pose.rotation);
}

void Transform::SetLocalScale(const glm::vec3& scale) {
    if (scale != m_localScale && CanTake(scale, *this)) {
        m_localScale = scale;
        Change();
    }
}

glm::vec3 Transform::WorldScale() const {
    // Takes the rotation out of the matrix and reads the scale from the diagonal: 3 below a parent
    // of 2 gives 6, and a mirrored axis keeps its minus. What an unevenly scaled, rotated parent
    // adds beside the diagonal is dropped.
    const glm::mat3 scaled = glm::mat3_cast(glm::inverse(Rotation())) * glm::mat3(LocalToWorld());
    return {scaled[0][0], scaled[1][1], scaled[2][2]};
}

glm::vec3 Transform::Right() const {
    return Rotation() * Axis::Right;
}

glm::vec3 Transform::Up() const {
    return Rotation() * Axis::Up;
}

glm::vec3 Transform::Forward() const {
    return Rotation() * Axis::Forward;
}

void Transform::SetForward(const glm::vec3& direction) {
    SetRotation(LookRotation(direction));
}

// ---- From own to world space and back ----

const glm::mat4& Transform::LocalToWorld() const {
    Resolve();
    return m_localToWorld;
}

glm::mat4 Transform::WorldToLocal() const {
    const glm::mat4& toWorld = LocalToWorld();
    if (glm::determinant(glm::mat3(toWorld)) != 0.0f) {
        return glm::affineInverse(toWorld);
    }
    // There is no inverse here, so the way back is put together by hand: move, turn back, then
    // scale by the reciprocals. A scale of (2, 1, 0) becomes (0.5, 1, 0).
    const glm::mat4 turnedBack = glm::mat4_cast(glm::inverse(Rotation()));
    return glm::scale(glm::mat4(1), Divided(glm::vec3(1), WorldScale())) *
           glm::translate(turnedBack, -glm::vec3(toWorld[3]));
}

glm::vec3 Transform::PointToWorld(const glm::vec3& localPoint) const {
    return LocalToWorld() * glm::vec4(localPoint, 1);
}

glm::vec3 Transform::PointToLocal(const glm::vec3& point) const {
    return WorldToLocal() * glm::vec4(point, 1);
}

glm::vec3 Transform::DirectionToWorld(const glm::vec3& localDirection) const {
    return Rotation() * localDirection;
}

glm::vec3 Transform::DirectionToLocal(const glm::vec3& direction) const {
    return glm::inverse(Rotation()) * direction;
}

glm::vec3 Transform::VectorToWorld(const glm::vec3& localVector) const {
    return glm::mat3(LocalToWorld()) * localVector;
}

glm::vec3 Transform::VectorToLocal(const glm::vec3& vector) const {
    return glm::mat3(WorldToLocal()) * vector;
}

// ---- Moving ----

void Transform::Translate(const glm::vec3& offset, Space space) {
    // An own offset is rotated but not scaled: 1 forward is 1 in the world even at a scale of 3.
    SetPosition(Position() + (space == Space::Own ? DirectionToWorld(offset) : offset));
}

void Transform::Turn(const glm::vec3& eulerDegrees, Space space) {
    const glm::quat turn = EulerRotation(eulerDegrees);
    if (space == Space::Own) {
        // The side of the multiplication chooses the axes: on the right the turn is about the own
        // axes, on the left, as below, about those of the world.
        SetLocalRotation(m_localRotation * turn);
    } else {
        SetRotation(turn * Rotation());
    }
}

void Transform::TurnAbout(const glm::vec3& point, const glm::vec3& axis, float degrees) {
    const glm::quat turn = AxisRotation(degrees, axis);
    // Both arguments are worked out before `SetPose` changes anything, so the rotation is taken
    // from the same state as the position.
    SetPose({point + turn * (Position() - point), turn * Rotation()});
}

void Transform::LookAt(const glm::vec3& point, const glm::vec3& up) {
    SetRotation(LookRotation(point - Position(), up));
}

// ---- Hierarchy ----

Ref<Transform> Transform::Parent() const {
    return m_parent;
}

void Transform::SetParent(const Ref<Transform>& parent, bool keepWorld) {
    Transform* const newParent = parent.Get();
    // With the same parent nothing happens, so the order among the siblings stays too.
    if (newParent == m_parent || Self()->m_isDoomed) {
        return;
    }
    // `IsBelow` includes the transform itself, so it cannot become its own parent either. A ring
    // would make every walk up the parents endless.
    if (newParent && newParent->IsBelow(*this)) {
        throw ArgumentException(
            fmt::format("{} cannot be put below {}, which is part of it.", ObjectName(), newParent->ObjectName()),
            "parent");
    }
    if (keepWorld) {
        const glm::vec3 scale = WorldScale();
        const glm::vec3 position = Position();
        const glm::quat rotation = Rotation();
        // Written past the setters, because these values belong to the new parent while `m_parent`
        // is still the old one. A world scale of 6 below a parent of 2 becomes 3.
        m_localScale = newParent ? Divided(scale, newParent->WorldScale()) : scale;
        m_localPosition = newParent ? newParent->PointToLocal(position) : position;
        m_localRotation = newParent ? glm::inverse(newParent->Rotation()) * rotation : rotation;
    }
    Lifecycle::Move(*Self(), newParent, Self()->Record());  // hooks run inside, so the pose has to be right before
}

Ref<Transform> Transform::Child(std::string_view path) const {
    const auto slash = path.find('/');
    for (Transform* const child : m_children) {
        if (child->ObjectName() != path.substr(0, slash)) {
            continue;
        }
        // If the rest of the path is not found below this child, the search goes on with the next
        // sibling of the same name.
        if (const Ref found = slash == std::string_view::npos ? child : child->Child(path.substr(slash + 1))) {
            return found;
        }
    }
    return {};
}

bool Transform::IsBelow(const Transform& other) const {
    const Transform* each = this;
    while (each && each != &other) {
        each = each->m_parent;
    }
    return each != nullptr;
}

// After its end it stands for good where it stood, with nobody above or below.
void Transform::Freeze() {
    // The first call resolves the world pose while the parent is still there. Nothing here calls
    // `Change`, so the version stays and no watch is told.
    const glm::vec3 scale = WorldScale();
    m_localPosition = Position();
    m_localRotation = Rotation();
    m_localScale = scale;
    m_parent = nullptr;
    m_children.Clear();
}

Transform::List& Transform::Siblings() const {
    // The index methods ask `m_isDoomed` before they come here.
    return m_parent ? m_parent->m_children : Self()->Record()->roots;
}

int Transform::SiblingIndex() const {
    if (Self()->m_isDoomed) {
        return 0;
    }
    return static_cast<int>(Siblings().IndexOf(*this));
}

void Transform::SetSiblingIndex(int index) {
    if (Self()->m_isDoomed) {
        return;
    }
    List& siblings = Siblings();
    const int last = static_cast<int>(siblings.All().size()) - 1;
    // Among three siblings, 7 becomes 2 and -1 becomes 0. The clamp needs `last` to be at least 0,
    // which holds as long as this transform is in the list.
    siblings.Move(*this, static_cast<std::size_t>(std::clamp(index, 0, last)));
    StructureWatch::Note(*this);
}

}  // namespace Host
