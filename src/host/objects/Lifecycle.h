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
    /// To be called after anything that decides whether these objects are active. Of all components that come to life,
    /// every one is created before the first is enabled, by order number, then by hierarchy.
    static void Update(std::span<SceneObject* const> objects);
    static void Update(SceneObject& object);

    /// The same for a single component that was added or switched.
    static void Update(Component& component);

    /// Puts an object from elsewhere below a parent, or among the roots of a scene, as the last.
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
