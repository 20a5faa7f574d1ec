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
    /// Creates a scene object that stands in no scene yet.
    static SceneObject& MakeObject(std::string name);

    /// Adds a component whose fields have the values of its constructor.
    static Component& AddComponent(SceneObject& object, const Type& type);

    /// Puts a new object below `parent`, or without one among the roots of a scene. It becomes the last there.
    static void Place(SceneObject& object, Transform* parent, SceneRecord* record = nullptr);

    /// Injects the objects and everything below them. Then runs the created and enabled hooks of all that is active.
    static void BringToLife(std::span<SceneObject* const> objects);
    static void BringToLife(SceneObject& object);
};

}  // namespace Host
