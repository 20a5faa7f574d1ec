// Puts scene objects together piece by piece, before any of their hooks runs. Only the host's own sources use it.
#pragma once

#include <memory>
#include <span>
#include <string>

namespace Host {

class Component;
class SceneObject;
class Transform;
class Type;
struct SceneRecord;

class Assembly {
public:
    /// An object that stands nowhere yet.
    static SceneObject& MakeObject(std::string name);

    /// Adds a component, with its constructor's values.
    static Component& AddComponent(SceneObject& object, const Type& type);

    /// Puts a new object below a parent, or else among the roots of a scene, as the last.
    static void Place(SceneObject& object, Transform* parent, SceneRecord* record = nullptr);

    /// Injects all that stands below the objects and runs its created and enabled hooks, if it is active where it
    /// stands.
    static void BringToLife(std::span<SceneObject* const> objects);
    static void BringToLife(SceneObject& object);
};

}  // namespace Host
