// The scenes of the running host with their objects, and the hooks that are due in each frame. Only the host's own
// sources use it; everybody else goes through `SceneObject` and `Scenes`.
#pragma once

#include "host/base/HostPart.h"
#include "host/objects/Ref.h"
#include "host/objects/Transform.h"
#include "host/objects/types/HookTable.h"

#include <array>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace Host {

class Container;

struct SceneRecord {
    std::string name;
    Transform::List roots;
    std::unordered_map<std::string, Ref<Object>> ids;  // the objects that content names
    std::shared_ptr<Container> services;  // null for none of its own; the survivors have those of the project
    bool isLive = true;  // its objects can be active; false for templates, and while a scene is being built
};

class Stage : public HostPart<Stage> {
public:
    Stage();
    ~Stage();

    /// Disposes of the scene's services, then destroys its objects.
    static void End(SceneRecord& scene);

    /// Destroys everything: scenes newest first, then survivors, then templates.
    void Clear();

    /// The scene that receives new roots: the active one, or the survivors if there is none.
    SceneRecord& HomeOfNewRoots() { return active ? *active : survivors; }

    HookTable hooks;
    std::vector<std::shared_ptr<SceneRecord>> scenes;  // in the order of their loading
    std::shared_ptr<SceneRecord> active;               // null when there is none
    SceneRecord survivors;
    SceneRecord templates;
    std::vector<Ref<Object>> doomed;  // destroyed at the end of the frame

private:
    std::array<Subscription, 5> m_hooked;  // to the frame
};

}  // namespace Host
