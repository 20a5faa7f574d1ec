// A scene: the objects that come and go together. A small value that can be kept and compared.
#pragma once

#include "host/objects/types/Type.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

class Container;
class SceneObject;
struct SceneRecord;
template <class T>
class Ref;

class Scene {
    HOST_TYPE(Scene, void)

public:
    /// Creates a value that names no scene.
    Scene() = default;
    explicit Scene(std::shared_ptr<SceneRecord> record) : m_record(std::move(record)) {}

    /// The name of the scene; empty for no scene.
    const std::string& Name() const;

    /// Whether the scene is loaded. False for no scene.
    bool IsValid() const;

    /// The objects without a parent, in their order.
    std::vector<Ref<SceneObject>> Roots() const;

    /// The container that injects the scene's objects: the scene's own, or else the project's. Null if there is
    /// neither.
    Container* Services() const;

    friend bool operator==(const Scene&, const Scene&) = default;

private:
    friend class SceneLoader;
    friend class SceneObject;
    friend class Scenes;
    std::shared_ptr<SceneRecord> m_record;
};

}  // namespace Host
