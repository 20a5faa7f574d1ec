/*
 * Loads, unloads and swaps scenes as coroutines, and keeps the published current scene in step
 * with the host's active one. A transition runs under a flag that admits one change at a time: it
 * unloads the current scene, awaits the loader, publishes the result and activates it. Plain loads
 * and unloads do not take that flag. Waits on the host's loads and unloads end in a cancellation
 * once the service is disposed of, so the code after them does not touch its members.
 */
#include "engine/scenes/TransitionManager.h"

#include "host/content/Scenes.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

#include <algorithm>

namespace Fennic {

TransitionManager::TransitionManager() {
    ResetCurrentScene();
}

TransitionManager::~TransitionManager() {
    m_disposed.Cancel();
}

void TransitionManager::Dispose() {
    // Cancelling comes before clearing, so a catalogue load that finishes later throws instead of
    // adding its handle to the emptied list.
    m_disposed.Cancel();
    _addressableHandleScenes.clear();
    Singleton::Dispose();
}

/// Every wait of this class goes through here, because a service that was disposed of may be gone when the wait ends.
Host::Task<> TransitionManager::UnlessDisposedAsync(Host::AnyTask work) const {
    // The token is copied before the wait, so the check afterwards reads a local and not a member
    // of a service that may be gone.
    const Host::CancellationToken disposed = m_disposed.Token();
    co_await Host::WhenAll({std::move(work)});
    disposed.ThrowIfCancelled();
}

// ---- The current scene ----

void TransitionManager::ResetCurrentScene() {
    _reactiveCurrentScene.Set(Host::Scenes::Active());
}

void TransitionManager::SetActiveScene(const std::string& sceneName) {
    if (const Scene scene = Host::Scenes::Find(sceneName); scene.IsValid()) {
        SetActiveScene(scene);
    }
}

void TransitionManager::SetActiveScene(const Scene& scene) {
    Host::Scenes::SetActive(scene);
    ResetCurrentScene();
}

// ---- Loads and unloads ----

Host::Task<Host::Scene> TransitionManager::AddSceneAsync(std::string sceneName) {
    const auto loading = Host::Scenes::LoadAsync(std::move(sceneName));
    co_await UnlessDisposedAsync(loading);
    co_return loading.Result();
}

Host::Task<Host::Scene> TransitionManager::AddAddressableSceneAsync(std::string path) {
    const auto handle = Host::Assets::LoadSceneAsync(path);
    co_await UnlessDisposedAsync(handle.Async());
    // The handle is stored under its scene, which is how UnloadSceneAsync finds it again.
    _addressableHandleScenes.push_back({handle.Value(), handle});
    co_return handle.Value();
}

Host::Task<Host::Scene> TransitionManager::AddAddressableSceneAsync(const Host::AssetRef<Scene>& reference) {
    return AddAddressableSceneAsync(reference.key);
}

Host::Task<> TransitionManager::UnloadSceneAsync(const std::string& sceneName) {
    return UnloadSceneAsync(Host::Scenes::Find(sceneName));
}

// Takes the scene by value: a transition passes CurrentScene(), a reference to the very value that
// ResetCurrentScene overwrites.
Host::Task<> TransitionManager::UnloadSceneAsync(Scene scene) {
    _subjectBeforeSceneUnload.Publish(scene);
    // Releasing the handle would unload the scene as well, but nobody could wait for that.
    co_await UnlessDisposedAsync(Host::Scenes::UnloadAsync(scene));
    // A scene from the build list has no entry here, so there is no handle to release.
    const auto kept = std::ranges::find(_addressableHandleScenes, scene, &AddressableScene::scene);
    if (kept != _addressableHandleScenes.end()) {
        kept->handle.Release();
        _addressableHandleScenes.erase(kept);
    }
    // Unloading the active scene makes the host choose another, so the current scene is read
    // afresh.
    ResetCurrentScene();
}

// ---- Transitions ----

Host::Task<Host::Scene> TransitionManager::SceneTransitionAsync(std::string sceneName, bool forceTransition) {
    const Scene loaded = Host::Scenes::Find(sceneName);
    if (!forceTransition && CurrentScene().IsValid() && loaded.IsValid()) {
        co_await Host::NextFrame();
        co_return loaded;
    }
    co_return co_await InternalSceneTransitionAsync(AddSceneAsync(sceneName));
}

Host::Task<Host::Scene> TransitionManager::SceneAddressableTransitionAsync(std::string path) {
    return InternalSceneTransitionAsync(AddAddressableSceneAsync(std::move(path)));
}

Host::Task<Host::Scene> TransitionManager::SceneAddressableTransitionAsync(const Host::AssetRef<Scene>& reference) {
    return SceneAddressableTransitionAsync(reference.key);
}

Host::Task<Host::Scene> TransitionManager::InternalSceneTransitionAsync(Host::Task<Scene> loader) {
    // The closure and this function share one loader task: the closure awaits it, and its result
    // is read once the change has ended.
    co_await RunExclusivelyAsync([this, loader]() -> Host::Task<> {
        if (CurrentScene().IsValid()) {
            co_await UnloadSceneAsync(CurrentScene());
        }
        const Scene scene = co_await loader;
        _subjectSceneLoaded.Publish(scene);
        SetActiveScene(scene);
    });
    co_return loader.Result();
}

Host::Task<> TransitionManager::ReloadSceneAsync(std::string sceneName) {
    // The name is captured by copy because the closure may run much later, after another change
    // has finished.
    return RunExclusivelyAsync([this, sceneName]() -> Host::Task<> {
        co_await UnloadSceneAsync(sceneName);
        co_await AddSceneAsync(sceneName);
    });
}

Host::Task<> TransitionManager::RunExclusivelyAsync(std::function<Host::Task<>()> change) {
    const Host::CancellationToken disposed = m_disposed.Token();
    // Nothing suspends between the end of this wait and setting the flag, so two changes cannot
    // both get through. A change must not await another transition or reload: that one would wait
    // for a flag which is cleared only when the outer change ends.
    co_await Host::WaitWhile([this] { return _isChangeingScene; }, disposed);
    _isChangeingScene = true;
    // Clears the flag even when the change throws, so a failed load does not block later ones.
    // After disposal the member is left alone.
    const Host::Finally ended([&] {
        if (!disposed.IsCancelled()) {
            _isChangeingScene = false;
        }
    });
    co_await Host::Start(std::move(change));
}

}  // namespace Fennic
