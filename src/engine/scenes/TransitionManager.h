// Loads and unloads whole scenes, from the build list or the catalogue, and publishes which one is current:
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

    /// The tasks of running loads and unloads end with a cancellation. Loaded scenes stay loaded.
    void Dispose() override;

    // ---- The current scene: the host's active scene after the last activation or unload by this class ----

    const Scene& CurrentScene() const { return _reactiveCurrentScene.Value(); }
    Host::ReadOnlyValue<Scene> ReactiveCurrentScene() const { return _reactiveCurrentScene.ReadOnly(); }

    /// Makes the host's active scene the current one.
    void ResetCurrentScene();

    /// Activates a loaded scene, which becomes the current one. Does nothing if no loaded scene has this name.
    void SetActiveScene(const std::string& sceneName);
    void SetActiveScene(const Scene& scene);

    // ---- Additional scenes. Loading one does not change the current scene ----

    /// Loads a scene from the project's build list.
    Host::Task<Scene> AddSceneAsync(std::string sceneName);

    /// Loads a scene from the catalogue, and holds its handle until the scene is unloaded.
    Host::Task<Scene> AddAddressableSceneAsync(std::string path);
    Host::Task<Scene> AddAddressableSceneAsync(const Host::AssetRef<Scene>& reference);

    /// Fails with `InvalidOperationException` when the scene is not loaded.
    Host::Task<> UnloadSceneAsync(const std::string& sceneName);
    Host::Task<> UnloadSceneAsync(Scene scene);

    /// Publishes each scene just before it is unloaded, while all its objects still exist.
    Host::Observable<Scene> OnBeforeSceneUnloadObservable() const { return _subjectBeforeSceneUnload; }

    // ---- Transitions, which replace the current scene. Transitions and reloads run one at a time ----

    /// Unloads the current scene, and loads this one in its place. Without `forceTransition`, a scene that is loaded
    /// already is only returned, one frame later.
    Host::Task<Scene> SceneTransitionAsync(std::string sceneName, bool forceTransition);
    Host::Task<Scene> SceneAddressableTransitionAsync(std::string path);
    Host::Task<Scene> SceneAddressableTransitionAsync(const Host::AssetRef<Scene>& reference);

    /// Unloads the scene and loads it again from the build list. It does not become the current one.
    Host::Task<> ReloadSceneAsync(std::string sceneName);

    /// Publishes the scene that a transition has loaded, just before it becomes the current one.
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
