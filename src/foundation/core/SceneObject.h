// A scene by its name, as content stores it. `Host::SceneObject` is something else: a thing in a scene.
#pragma once

#include "host/objects/types/Type.h"

#include <string>

namespace Fennic {

class SceneObject {
    HOST_TYPE(SceneObject, void, HOST_FIELD(_sceneName))

public:
    SceneObject() = default;
    SceneObject(std::string name) : _sceneName(std::move(name)) {}

    const std::string& Name() const { return _sceneName; }
    operator const std::string&() const { return _sceneName; }
    bool IsEmpty() const { return _sceneName.empty(); }

private:
    std::string _sceneName;
};

}  // namespace Fennic
