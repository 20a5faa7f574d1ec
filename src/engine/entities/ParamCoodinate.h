// A pose as commands carry it: position, rotation and scale, each of which can be left as it is. It counts in the
// world, or from a pivot.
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
                    LegacyQuaternion,         // `Rotation` counts
                    QuaternionPreCalculated,  // `Rotation` and `EularRotation` say the same
                    EularAngles)              // `EularRotation` counts

    static const ParamCoodinate identity;

    constexpr ParamCoodinate() = default;

    /// `scale` is only stored: `IsKeepScale` stays set.
    constexpr ParamCoodinate(const glm::vec3& position, const glm::quat& rotation, const glm::vec3& scale = {1, 1, 1})
        : Coordinate(position), Rotation(rotation), Scale(scale) {}

    /// The present pose of a transform, in its parent's space or in the world. `IsKeepScale` stays set.
    ParamCoodinate(const Host::Transform& transform, bool isLocal);

    /// Between two poses; `t` is held within 0 to 1.
    static ParamCoodinate Lerp(const ParamCoodinate& a, const ParamCoodinate& b, float t);

    // ---- What it says by itself ----

    /// Throws `ArgumentOutOfRangeException` for a `PositionSystem` without a name.
    glm::vec3 Position() const;
    glm::quat CalculateRotation() const;
    glm::vec3 CalculateEularRotation() const;

    /// Sets both forms of the rotation.
    void SetEularRotation(const glm::vec3& angles);

    /// The world pose that it means when it counts from `pivot`.
    glm::vec3 PositionFromPivot(const Host::Transform& pivot) const;
    glm::quat RotationFromPivot(const Host::Transform& pivot) const;

    // ---- What it means for a transform. Without a pivot it counts in the world ----

    /// Where `transform` would end. What is kept reads as it is now.
    glm::vec3 CalculateWorldPosition(const Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const;
    glm::quat CalculateWorldRotation(const Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const;
    glm::vec3 CalculateLocalScale(const Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const;

    /// Writes all that is not kept, as the local pose or as that in the world.
    void ApplyToTransform(Host::Transform& transform, bool isLocal) const;

    /// The same from a pivot. When the pivot is the transform itself, the pose is added to its local one.
    void ApplyToTransform(Host::Transform& transform, const Host::Ref<Host::Transform>& pivot) const;

    /// A raw pointer would silently count as `isLocal`: pass a `Ref`.
    void ApplyToTransform(Host::Transform& transform, const Host::Transform* pivot) const = delete;

    /// "pos:(0.00, 1.00, 2.00), rot:(...), sca:(...)"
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
