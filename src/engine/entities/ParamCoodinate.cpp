/*
 * Evaluates a pose from command parameters and applies it to a transform. The stored forms,
 * orthogonal or polar and quaternion or Euler, are first reduced to a plain position and rotation.
 * The methods that take a pivot bring these into the world, and `ApplyToTransform` writes them.
 * Each keep flag is tested before its part is evaluated, so the stored values of a kept part are
 * not read.
 */
#include "engine/entities/ParamCoodinate.h"

#include "foundation/math/Vector3Extension.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/objects/Transform.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

/// The local scale that gives `transform` this scale in the world. Along an axis on which its parent is flat, 0.
glm::vec3 ToLocalScale(const Host::Transform& transform, glm::vec3 scale) {
    if (const auto parent = transform.Parent()) {
        const glm::vec3 around = parent->WorldScale();
        for (int axis = 0; axis < 3; ++axis) {
            // Under a parent with world scale 2, a wanted scale of 1 becomes 0.5. The test for
            // zero avoids a division that would give infinity or NaN.
            scale[axis] = around[axis] == 0 ? 0 : scale[axis] / around[axis];
        }
    }
    return scale;
}

}  // namespace

// `RotationMode` stays `LegacyQuaternion`, so `EularRotation` keeps its zeros and
// `CalculateEularRotation` derives the angles from `Rotation`.
ParamCoodinate::ParamCoodinate(const Host::Transform& transform, bool isLocal)
    : ParamCoodinate(isLocal ? transform.LocalPosition() : transform.Position(),
                     isLocal ? transform.LocalRotation() : transform.Rotation(),
                     isLocal ? transform.LocalScale() : transform.WorldScale()) {}

// The result is orthogonal, holds a quaternion and has the default keep flags, whatever `a` and
// `b` hold. Polar positions are converted first, so the path is a straight line: halfway between
// yaw 0 and yaw 90 at radius 2, the distance is about 1.41.
ParamCoodinate ParamCoodinate::Lerp(const ParamCoodinate& a, const ParamCoodinate& b, float t) {
    return {Host::Lerp(a.Position(), b.Position(), t), Host::Nlerp(a.CalculateRotation(), b.CalculateRotation(), t),
            Host::Lerp(a.Scale, b.Scale, t)};
}

// ---- What it says by itself ----

glm::vec3 ParamCoodinate::Position() const {
    switch (PositionSystem) {
        case PositionSystemType::Orthogonal:
            return Coordinate;
        case PositionSystemType::Polar:
            return Host::EulerRotation(Coordinate) * Host::Axis::Forward * PolarRadius;
    }
    throw Host::ArgumentOutOfRangeException("PositionSystem", Host::EnumText(PositionSystem),
                                            "Invalid PositionSystem value.");
}

glm::quat ParamCoodinate::CalculateRotation() const {
    return RotationMode == RotationModeType::EularAngles ? Host::EulerRotation(EularRotation) : Rotation;
}

glm::vec3 ParamCoodinate::CalculateEularRotation() const {
    return RotationMode == RotationModeType::LegacyQuaternion ? Host::EulerAngles(Rotation) : EularRotation;
}

// Writes both forms together with the mode that lets either getter return its stored value. Code
// that later changes one of the fields alone must change the mode too, or the getters disagree.
void ParamCoodinate::SetEularRotation(const glm::vec3& angles) {
    EularRotation = angles;
    Rotation = Host::EulerRotation(angles);
    RotationMode = RotationModeType::QuaternionPreCalculated;
}

glm::vec3 ParamCoodinate::PositionFromPivot(const Host::Transform& pivot) const {
    return pivot.PointToWorld(Position());
}

glm::quat ParamCoodinate::RotationFromPivot(const Host::Transform& pivot) const {
    // The pivot stands on the left, so the pose turns in the pivot's axes: pivot yaw 90 and pose
    // yaw 45 give yaw 135.
    return pivot.Rotation() * CalculateRotation();
}

std::string ParamCoodinate::ToText() const {
    const glm::quat rotation = CalculateRotation();
    return fmt::format("pos:{}, rot:({:.5f}, {:.5f}, {:.5f}, {:.5f}), sca:{}", Vector3Extension::ToText(Position()),
                       rotation.x, rotation.y, rotation.z, rotation.w, Vector3Extension::ToText(Scale));
}

// ---- What it means for a transform ----

glm::vec3 ParamCoodinate::CalculateWorldPosition(const Host::Transform& transform,
                                                 const Host::Ref<Host::Transform>& pivot) const {
    if (IsKeepPosition) {
        return transform.Position();
    }
    return pivot ? PositionFromPivot(*pivot) : Position();
}

glm::quat ParamCoodinate::CalculateWorldRotation(const Host::Transform& transform,
                                                 const Host::Ref<Host::Transform>& pivot) const {
    if (IsKeepRotation) {
        return transform.Rotation();
    }
    return pivot ? RotationFromPivot(*pivot) : CalculateRotation();
}

glm::vec3 ParamCoodinate::CalculateLocalScale(const Host::Transform& transform,
                                              const Host::Ref<Host::Transform>& pivot) const {
    if (IsKeepScale) {
        return transform.LocalScale();
    }
    // With a pivot, `Scale` is used as the local scale, and the pivot's own scale plays no part.
    // Without one it is a world scale. Under a parent of scale 2, a `Scale` of 1 gives 1 and 0.5
    // respectively.
    return pivot ? Scale : ToLocalScale(transform, Scale);
}

void ParamCoodinate::ApplyToTransform(Host::Transform& transform, bool isLocal) const {
    if (!isLocal) {
        // A bare `nullptr` would select the deleted raw pointer overload, so the empty `Ref` is
        // spelled out.
        ApplyToTransform(transform, Host::Ref<Host::Transform>());
        return;
    }
    if (!IsKeepPosition) {
        transform.SetLocalPosition(Position());
    }
    if (!IsKeepRotation) {
        transform.SetLocalRotation(CalculateRotation());
    }
    if (!IsKeepScale) {
        transform.SetLocalScale(Scale);
    }
}

void ParamCoodinate::ApplyToTransform(Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const {
    // A transform that is its own pivot moves from its current local pose, so repeated calls add
    // up: local position (1, 0, 0) and pose position (0, 1, 0) give (1, 1, 0), then (1, 2, 0).
    // Scale is replaced, not accumulated.
    const bool isOffset = pivot == &transform;
    if (!IsKeepPosition) {
        isOffset ? transform.SetLocalPosition(transform.LocalPosition() + Position())
                 : transform.SetPosition(CalculateWorldPosition(transform, pivot));
    }
    if (!IsKeepRotation) {
        isOffset ? transform.SetLocalRotation(transform.LocalRotation() * CalculateRotation())
                 : transform.SetRotation(CalculateWorldRotation(transform, pivot));
    }
    if (!IsKeepScale) {
        transform.SetLocalScale(CalculateLocalScale(transform, pivot));
    }
}

}  // namespace Fennic::Velin
