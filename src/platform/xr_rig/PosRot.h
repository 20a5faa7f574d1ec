// Poses as plain values, and functions that read them from transforms and apply them.
#pragma once

#include "host/objects/Transform.h"

namespace Fennic::Platform {

using PosRot = Host::Pose;
using PosRotScale = Host::ScaledPose;

inline PosRot GetLocalPosRot(const Host::Transform& from) {
    return from.LocalPose();
}
inline void SetLocalPosRot(Host::Transform& to, const PosRot& data) {
    to.SetLocalPose(data);
}

inline PosRot GetWorldPosRot(const Host::Transform& from) {
    return from.GetPose();
}
inline void SetWorldPosRot(Host::Transform& to, const PosRot& data) {
    to.SetPose(data);
}

inline PosRotScale GetLocalPosRotScale(const Host::Transform& from) {
    return {from.LocalPosition(), from.LocalRotation(), from.LocalScale()};
}
inline void SetLocalPosRotScale(Host::Transform& to, const PosRotScale& data) {
    to.SetLocalPose({data.position, data.rotation});
    to.SetLocalScale(data.scale);
}

/// Returns the world position and rotation, and the local scale.
inline PosRotScale GetWorldPosRotLocalScale(const Host::Transform& from) {
    return {from.Position(), from.Rotation(), from.LocalScale()};
}
inline void SetWorldPosRotLocalScale(Host::Transform& to, const PosRotScale& data) {
    to.SetPose({data.position, data.rotation});
    to.SetLocalScale(data.scale);
}

/// Returns the matrix that scales, then rotates, then translates.
glm::mat4 ToMatrix4x4(const PosRotScale& data);

}  // namespace Fennic::Platform
