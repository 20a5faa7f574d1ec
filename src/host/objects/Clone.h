// Copies a template or a living object with all below it:
//
//     const auto door = Host::Clone(m_doorTemplate, Place());     // a Ref<Door>, if m_doorTemplate is one
//
// The copy has the authored fields as they stand; everything else begins anew. What refers into the original refers
// into the copy, other references stay; records are copied, assets shared. Injected, created and enabled inside the
// call.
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

/// Copies the scene object of `original`, which is one or a component, and gives the copy of `original`.
Ref<Object> CloneObject(const RefBase& original, const Ref<Transform>& parent, const std::optional<Pose>& pose);

/// A root of the active scene with the original's own pose; or a child of `parent` with that as its local pose.
template <class T>
Ref<T> Clone(const Ref<T>& original, const Ref<Transform>& parent = nullptr) {
    return CloneObject(original, parent, std::nullopt).template As<T>();
}

/// The same at a place in the world.
template <class T>
Ref<T> Clone(const Ref<T>& original, const Pose& pose, const Ref<Transform>& parent = nullptr) {
    return CloneObject(original, parent, pose).template As<T>();
}

}  // namespace Host
