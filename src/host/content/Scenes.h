// Loads and unloads scenes, and finds those that are loaded:
//
//     co_await Host::Scenes::LoadAsync("Title", Host::Scenes::Mode::Replace);
//
// `LoadAsync` takes a name from the project's build list. It reads files in the background and builds the objects over
// several frames. Then, within one frame, they are injected, created, enabled and started, and the load ends.
//
// The build list is "scenes" in content/project.json. Each name is a file in content/scenes; TreeReader.h shows how
// such a file is written.
#pragma once

#include "host/base/Errors.h"
#include "host/frame/Task.h"
#include "host/objects/Scene.h"
#include "host/streams/Stream.h"

#include <string>
#include <string_view>
#include <vector>

namespace Host {

class MissingSceneException : public EmptyArgumentException {
public:
    using EmptyArgumentException::EmptyArgumentException;
};

class Scenes {
public:
    enum class Mode {
        Add,      // keeps the other scenes; the active scene stays active
        Replace,  // unloads all others first; the new scene is active, and the level clock restarts
    };

    /// Returns the loaded scenes in the order of their loading.
    static std::vector<Scene> All();

    /// Returns the first loaded scene with this name. The result is not valid if there is none.
    static Scene Find(std::string_view name);

    /// The scene that receives new roots. Not valid while no scene is loaded; new roots then survive scene changes.
    static Scene Active();
    static void SetActive(const Scene& scene);

    /// Whether the build list has a scene of that name.
    static bool IsListed(const std::string& name);

    static Task<Scene> LoadAsync(std::string name, Mode mode = Mode::Add);

    /// The name of the scene that the project begins with.
    static const std::string& First();

    /// Unloads a scene. If it was the active one, the last loaded of the others becomes active.
    static Task<> UnloadAsync(Scene scene);

    /// Publishes each scene just before its objects are destroyed. This is the last moment to move objects out of it.
    static Observable<Scene> UnloadingAsObservable();
};

}  // namespace Host
