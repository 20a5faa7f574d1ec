// The scenes that are loaded, and the way to others:
//
//     co_await Host::Scenes::LoadAsync("Title", Host::Scenes::Mode::Replace);
//
// A load takes names of the project's build list. What the scene needs is read in the background; then, within one
// frame, its objects are built, injected, created, enabled and started, and the load ends.
//
// That list is "scenes" in content/project.json, and each name is a file in content/scenes; TreeReader.h shows how one
// is written.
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
        Add,      // beside the others; the active scene stays
        Replace,  // all others are unloaded before; the new one is active, and the level clock begins anew
    };

    /// In the order of their loading.
    static std::vector<Scene> All();

    /// The first one with the name; not valid when there is none.
    static Scene Find(std::string_view name);

    /// Where new roots go. Not valid when no scene is loaded; then they survive scene changes.
    static Scene Active();
    static void SetActive(const Scene& scene);

    /// Whether the build list has a scene of that name.
    static bool IsListed(const std::string& name);

    static Task<Scene> LoadAsync(std::string name, Mode mode = Mode::Add);

    /// The name of the scene that the project begins with.
    static const std::string& First();

    /// When the active scene goes, the last loaded of the others becomes active.
    static Task<> UnloadAsync(Scene scene);

    /// Each scene just before its objects are destroyed: the last moment at which something can be taken out of it.
    static Observable<Scene> UnloadingAsObservable();
};

}  // namespace Host
