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
    /// None.
    Scene() = default;
    explicit Scene(std::shared_ptr<SceneRecord> record) : m_record(std::move(record)) {}

    /// Empty for none.
    const std::string& Name() const;

    /// False for none, and once it is unloaded.
    bool IsValid() const;

    /// In order.
    std::vector<Ref<SceneObject>> Roots() const;

    /// The container from which its objects are injected: its own, else that of the project. Null without both.
    Container* Services() const;

    friend bool operator==(const Scene&, const Scene&) = default;

private:
    friend class SceneLoader;
    friend class SceneObject;
    friend class Scenes;
    std::shared_ptr<SceneRecord> m_record;
};

}  // namespace Host
