// Copies a template or a living object with all below it:
//
//     const auto door = Host::Clone(m_doorTemplate, Place());     // a Ref<Door>, if m_doorTemplate is one
//
// The copy has the authored fields of the original as they are now; all other state begins anew. References to objects
// inside the original lead to their copies, other references stay as they are. Records are copied, assets are shared.
// The copy is injected, created and enabled inside the call.
#pragma once

#include "host/base/Pose.h"
#include "host/objects/Ref.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <concepts>
#include <optional>

namespace Host {

class Component;
class SceneObject;
class Transform;

/// Copies the scene object of `original`, which is a scene object or a component. Returns the counterpart of
/// `original`.
Ref<Object> CloneObject(const RefBase& original, const Ref<Transform>& parent, const std::optional<Pose>& pose);

/// Returns a copy among the roots of the active scene, or below `parent`. It has the local pose of the original.
template <class T>
Ref<T> Clone(const Ref<T>& original, const Ref<Transform>& parent = nullptr) {
    return CloneObject(original, parent, std::nullopt).template As<T>();
}

/// Returns a copy that stands at a pose in the world.
template <class T>
Ref<T> Clone(const Ref<T>& original, const Pose& pose, const Ref<Transform>& parent = nullptr) {
    return CloneObject(original, parent, pose).template As<T>();
}

}  // namespace Host
