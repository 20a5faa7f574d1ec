// Runs the hooks that follow from a change of what is active: created, enabled, disabled. Only the host's own sources
// use it.
#pragma once

#include <memory>
#include <span>
#include <vector>

namespace Host {

class Component;
class SceneObject;
class Transform;
struct SceneRecord;

class Lifecycle {
public:
    /// Call this after any change that decides whether these objects are active. All components that come to life are
    /// created before the first of them is enabled. They are sorted by order number, then by hierarchy.
    static void Update(std::span<SceneObject* const> objects);
    static void Update(SceneObject& object);

    /// The same for a single component that was added, enabled or disabled.
    static void Update(Component& component);

    /// Moves an object below `parent`, or without one among the roots of a scene. It becomes the last there.
    static void Move(SceneObject& object, Transform* parent, SceneRecord* record);

private:
    using Affected = std::vector<std::shared_ptr<Component>>;

    static void Collect(SceneObject& object, Affected& affected);
    static void Sort(Affected& affected);
    static void BringToLife(const Affected& affected);
    static void Switch(Component& component);
    static void TellParentChanged(const SceneObject& object);
};

}  // namespace Host
