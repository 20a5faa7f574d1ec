// A pose in the parameters of a command: position, rotation and scale, each of which can be left unchanged. It is in
// world space or relative to a pivot.
//
//     {"Coordinate": [0, 1, 2], "RotationMode": "EularAngles", "EularRotation": [0, 90, 0]}
//     {"PositionSystem": "Polar", "Coordinate": [0, 45, 0], "PolarRadius": 2, "IsKeepRotation": true}
//
// Lengths are in metres, angles in degrees.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

namespace Host {
class Transform;
}

namespace Fennic::Velin {

struct ParamCoodinate {
    HOST_TYPE(ParamCoodinate, void, HOST_FIELD(PositionSystem), HOST_FIELD(Coordinate), HOST_FIELD(PolarRadius),
              HOST_FIELD(Rotation), HOST_FIELD(EularRotation), HOST_FIELD(RotationMode), HOST_FIELD(Scale),
              HOST_FIELD(IsKeepPosition), HOST_FIELD(IsKeepRotation), HOST_FIELD(IsKeepScale))

    HOST_INNER_ENUM(PositionSystemType,
                    Orthogonal,  // `Coordinate` is the position
                    Polar)       // `Coordinate` is the pitch and yaw of a direction, `PolarRadius` the distance

    HOST_INNER_ENUM(RotationModeType,
                    LegacyQuaternion,         // uses `Rotation`
                    QuaternionPreCalculated,  // `Rotation` and `EularRotation` are equal
                    EularAngles)              // uses `EularRotation`

    static const ParamCoodinate identity;

    constexpr ParamCoodinate() = default;

    /// Stores `scale`, but does not apply it until `IsKeepScale` is set to false.
    constexpr ParamCoodinate(const glm::vec3& position, const glm::quat& rotation, const glm::vec3& scale = {1, 1, 1})
        : Coordinate(position), Rotation(rotation), Scale(scale) {}

    /// Copies the current pose of a transform, in its parent's space or in world space. `IsKeepScale` stays true.
    ParamCoodinate(const Host::Transform& transform, bool isLocal);

    /// Interpolates between two poses. `t` is clamped to 0 to 1.
    static ParamCoodinate Lerp(const ParamCoodinate& a, const ParamCoodinate& b, float t);

    // ---- The pose by itself ----

    /// Returns the position in metres. Throws `ArgumentOutOfRangeException` for an unknown `PositionSystem`.
    glm::vec3 Position() const;
    glm::quat CalculateRotation() const;
    glm::vec3 CalculateEularRotation() const;

    /// Sets both `EularRotation`, in degrees, and `Rotation`.
    void SetEularRotation(const glm::vec3& angles);

    /// Return the position and rotation in world space if this pose is relative to `pivot`.
    glm::vec3 PositionFromPivot(const Host::Transform& pivot) const;
    glm::quat RotationFromPivot(const Host::Transform& pivot) const;

    // ---- The pose applied to a transform. An empty pivot means world space ----

    /// Return the values that `ApplyToTransform` would give to `transform`. Values that the pose keeps are returned as
    /// they are now.
    glm::vec3 CalculateWorldPosition(const Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const;
    glm::quat CalculateWorldRotation(const Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const;
    glm::vec3 CalculateLocalScale(const Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const;

    /// Moves `transform` to this pose, in its parent's space or in world space. Leaves out the values that the pose
    /// keeps.
    void ApplyToTransform(Host::Transform& transform, bool isLocal) const;

    /// Moves `transform` to this pose relative to `pivot`. If `pivot` is `transform` itself, the pose is added to its
    /// local pose.
    void ApplyToTransform(Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const;

    /// Deleted, because a raw pointer would silently convert to `isLocal`. Pass a `Ref`.
    void ApplyToTransform(Host::Transform& transform, const Host::Transform* pivot) const = delete;

    /// Returns a text such as "pos:(0.00, 1.00, 2.00), rot:(...), sca:(...)".
    std::string ToText() const;

    PositionSystemType PositionSystem = PositionSystemType::Orthogonal;
    glm::vec3 Coordinate{0, 0, 0};
    float PolarRadius = 1;
    glm::quat Rotation{1, 0, 0, 0};
    glm::vec3 EularRotation{0, 0, 0};
    RotationModeType RotationMode = RotationModeType::LegacyQuaternion;
    glm::vec3 Scale{1, 1, 1};
    bool IsKeepPosition = false;
    bool IsKeepRotation = false;
    bool IsKeepScale = true;
};

inline constexpr ParamCoodinate ParamCoodinate::identity;

}  // namespace Fennic::Velin
