// What stands in the running host: the scenes with their objects, and the hooks that are due in its frames. Only the
// host's own sources use it; everybody else goes through `SceneObject` and `Scenes`.
#pragma once

#include "host/base/HostPart.h"
#include "host/objects/Ref.h"
#include "host/objects/types/HookTable.h"

#include <array>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace Host {

class Container;
class Transform;

struct SceneRecord {
    std::string name;
    std::vector<Transform*> roots;
    std::unordered_map<std::string, Ref<Object>> ids;  // the objects that content names
    std::shared_ptr<Container> services;  // null for none of its own; the survivors have those of the project
    bool isLive = true;  // its objects can be active; false for templates, and while a scene is being built
};

class Stage : public HostPart<Stage> {
public:
    Stage();
    ~Stage();

    /// Disposes of the scene's services, then ends its objects.
    static void End(SceneRecord& scene);

    /// Ends everything: scenes newest first, then survivors, then templates.
    void Clear();

    /// The active scene, or the survivors when there is none.
    SceneRecord& HomeOfNewRoots() { return active ? *active : survivors; }

    HookTable hooks;
    std::vector<std::shared_ptr<SceneRecord>> scenes;  // in the order of their loading
    std::shared_ptr<SceneRecord> active;               // null when there is none
    SceneRecord survivors;
    SceneRecord templates;
    std::vector<Ref<Object>> doomed;  // they end at the frame's end

private:
    std::array<Subscription, 5> m_hooked;  // to the frame
};

}  // namespace Host
