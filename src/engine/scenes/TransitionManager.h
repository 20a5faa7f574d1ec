// Loads and unloads whole scenes, from the build list or the catalogue, and tells everybody which one is current:
//
//     auto& scenes = TransitionManager::Instance();
//     scenes.SetActiveScene(co_await scenes.AddAddressableSceneAsync("Velin/Scenes/Harbour"));
//     scenes.ReactiveCurrentScene().Subscribe([this](const Host::Scene& scene) { Follow(scene); }).AddTo(this);
//
// The scenes of the story go through `VelinSceneController`, which builds on this class.
#pragma once

#include "foundation/core/Singleton.h"
#include "host/content/Assets.h"
#include "host/frame/Task.h"
#include "host/objects/Scene.h"
#include "host/streams/Stream.h"

#include <functional>
#include <string>
#include <vector>

namespace Fennic {

class TransitionManager final : public Singleton<TransitionManager> {
    using Scene = Host::Scene;

public:
    TransitionManager();
    ~TransitionManager() override;

    /// Loads and unloads that are still under way end with a cancellation. The scenes stay loaded.
    void Dispose() override;

    // ---- The current scene: the host's active one, as of the last activation or unload through this class ----

    const Scene& CurrentScene() const { return _reactiveCurrentScene.Value(); }
    Host::ReadOnlyValue<Scene> ReactiveCurrentScene() const { return _reactiveCurrentScene.ReadOnly(); }

    /// Takes over the host's active scene as the current one.
    void ResetCurrentScene();

    /// A name that no loaded scene has is ignored.
    void SetActiveScene(const std::string& sceneName);
    void SetActiveScene(const Scene& scene);

    // ---- Loads beside the other scenes. They leave the current scene as it is ----

    /// Loads a scene of the project's build list.
    Host::Task<Scene> AddSceneAsync(std::string sceneName);

    /// Loads a scene of the catalogue, and keeps its handle until the scene is unloaded.
    Host::Task<Scene> AddAddressableSceneAsync(std::string path);
    Host::Task<Scene> AddAddressableSceneAsync(const Host::AssetRef<Scene>& reference);

    /// Fails with `InvalidOperationException` when the scene is not loaded.
    Host::Task<> UnloadSceneAsync(const std::string& sceneName);
    Host::Task<> UnloadSceneAsync(Scene scene);

    /// Each scene just before it is unloaded, while all its objects still exist.
    Host::Observable<Scene> OnBeforeSceneUnloadObservable() const { return _subjectBeforeSceneUnload; }

    // ---- Transitions, which replace the current scene. They and the reloads run one at a time ----

    /// Without `forceTransition`, a scene that is loaded already is returned a frame later, and nothing changes.
    Host::Task<Scene> SceneTransitionAsync(std::string sceneName, bool forceTransition);
    Host::Task<Scene> SceneAddressableTransitionAsync(std::string path);
    Host::Task<Scene> SceneAddressableTransitionAsync(const Host::AssetRef<Scene>& reference);

    /// Unloads the scene and loads it again from the build list. It does not become the current one.
    Host::Task<> ReloadSceneAsync(std::string sceneName);

    /// The scene that a transition has loaded, just before it becomes the current one.
    Host::Observable<Scene> OnSceneLoadObservable() const { return _subjectSceneLoaded; }

private:
    struct AddressableScene {
        Scene scene;
        Host::AssetHandle<Scene> handle;
    };

    Host::Task<Scene> InternalSceneTransitionAsync(Host::Task<Scene> loader);
    Host::Task<> RunExclusivelyAsync(std::function<Host::Task<>()> change);
    Host::Task<> UnlessDisposedAsync(Host::AnyTask work) const;

    bool _isChangeingScene = false;
    std::vector<AddressableScene> _addressableHandleScenes;
    Host::Subject<Scene> _subjectBeforeSceneUnload;
    Host::Subject<Scene> _subjectSceneLoaded;
    Host::ReactiveValue<Scene> _reactiveCurrentScene;
    Host::CancellationSource m_disposed;
};

}  // namespace Fennic
