/*
 * Gives the rest of the program static access to scenes. Questions about loaded scenes are
 * answered from the running Stage, while loading, unloading and the build list are passed on to
 * the running SceneLoader.
 */
#include "host/content/Scenes.h"

#include "host/content/SceneLoader.h"
#include "host/objects/Stage.h"

#include <algorithm>

namespace Host {

std::vector<Scene> Scenes::All() {
    const auto& scenes = Stage::Running().scenes;
    return {scenes.begin(), scenes.end()};
}

Scene Scenes::Find(std::string_view name) {
    const auto& scenes = Stage::Running().scenes;
    const auto found = std::ranges::find(scenes, name, &SceneRecord::name);
    return found == scenes.end() ? Scene() : Scene(*found);
}

Scene Scenes::Active() {
    return Scene(Stage::Running().active);
}

void Scenes::SetActive(const Scene& scene) {
    if (!scene.IsValid()) {
        throw ArgumentException("Only a loaded scene can be active.", "scene");
    }
    Stage::Running().active = scene.m_record;
}

Task<Scene> Scenes::LoadAsync(std::string name, Mode mode) {
    SceneLoader& loader = SceneLoader::Running();
    // The name is copied, not moved, into the call: FileOf reads it as well, and C++ does not fix
    // which argument is evaluated first. FileOf throws for a name that is not listed, before any
    // file is read.
    co_return co_await loader.LoadAsync(name, loader.FileOf(name), mode);
}

bool Scenes::IsListed(const std::string& name) {
    return SceneLoader::Running().IsListed(name);
}

const std::string& Scenes::First() {
    return SceneLoader::Running().FirstScene();
}

Task<> Scenes::UnloadAsync(Scene scene) {
    return SceneLoader::Running().UnloadAsync(std::move(scene));
}

Observable<Scene> Scenes::UnloadingAsObservable() {
    return SceneLoader::Running().UnloadingAsObservable();
}

}  // namespace Host
