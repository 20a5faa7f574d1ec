// Loads and unloads of single scenes, and the two kinds of scene change that are made of them.
#include "engine/scenes/VelinSceneController.h"

#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/TransitionManager.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "foundation/core/ReserveScope.h"
#include "host/content/Assets.h"
#include "host/content/Scenes.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

#include <algorithm>

namespace Fennic::Velin {

// ---- One scene ----

bool VelinSceneController::SceneExists(const std::string& sceneName) const {
    // The catalogue is in memory, so its answer is there inside the call.
    return m_builtInScenesHash.contains(sceneName)
               ? Host::Scenes::IsListed(sceneName)
               : Host::Assets::KnowsAsync<Host::Scene>(VelinAddress::GetAddressScene(sceneName)).Result();
}

/// Runs a request once all earlier ones for the same name have ended, whether they succeeded or not. So an unload never
/// misses a scene that is still on its way, and a second unload ends with the first.
Host::Task<> VelinSceneController::InTurnAsync(std::string sceneName, std::function<Host::Task<>()> request) {
    const Host::TaskSource<> ended;
    // The swap comes before the first wait, so the order of the calls is the order of the queue.
    // For load, unload, load of one name, the second call waits for the first one's signal and the
    // third for the second one's.
    const Host::Task<> earlier = std::exchange(m_latestRequests[sceneName], ended.Async());
    // Signals on every way out, exceptions included. Without that, one failed load would block all
    // later requests for the name. The signal carries no error, so the next request runs
    // regardless.
    const Host::Finally next([&] { ended.SetResult(); });
    co_await earlier;
    // The controller may have ended during the wait. The request is then dropped, but the next in
    // line is still released.
    Lifetime().ThrowIfCancelled();
    co_await request();
}

Host::Task<> VelinSceneController::LoadBlankSceneAsync() {
    const Host::Scene blank = co_await TransitionManager::Instance().AddSceneAsync(m_blankSceneName);
    // The permanent mark keeps the scene out of `NamesToUnload`. This load does not go through
    // `InTurnAsync`, so it is not listed there as a pending request either.
    GetOrCreateManagedScene(blank)->m_isPermanent = true;
}

Host::Task<> VelinSceneController::LoadSceneAsync(std::string sceneName, bool changeActive,
                                                  SceneLoadOption loadOption) {
    // The request may run long after this call has returned, so the lambda holds copies of the
    // arguments. References would dangle.
    return InTurnAsync(sceneName, [=, this] { return InternalLoadSceneAsync(sceneName, changeActive, loadOption); });
}

Host::Task<> VelinSceneController::InternalLoadSceneAsync(std::string sceneName, bool changeActive,
                                                          SceneLoadOption loadOption) {
    // A scene that is managed already is not loaded again and keeps its first option, but
    // `changeActive` still takes effect below.
    if (!GetManagedScene(sceneName)) {
        m_loadOptions.insert_or_assign(sceneName, loadOption);
        TransitionManager& transitions = TransitionManager::Instance();
        GetOrCreateManagedScene(
            co_await (m_builtInScenesHash.contains(sceneName)
                          ? transitions.AddSceneAsync(sceneName)
                          : transitions.AddAddressableSceneAsync(VelinAddress::GetAddressScene(sceneName))));
    }
    if (changeActive) {
        SetActiveScene(sceneName);
    }
}

Host::Task<> VelinSceneController::UnloadSceneAsync(std::string sceneName) {
    return InTurnAsync(sceneName, [=, this] { return InternalUnloadSceneAsync(sceneName); });
}

Host::Task<> VelinSceneController::InternalUnloadSceneAsync(std::string sceneName) {
    // This copy of the pointer keeps the record alive after it is erased from the list; the last
    // line still needs its scene.
    const auto record = GetManagedScene(sceneName);
    if (!record) {
        co_return;
    }
    // The blank scene takes over first, so the scene being unloaded is not the active one.
    if (TransitionManager::Instance().CurrentScene() == record->Scene()) {
        SetActiveBlankScene();
    }
    if (record->m_descriptor) {
        co_await record->m_descriptor->OnBeforeSceneUnloadAsync();
        Lifetime().ThrowIfCancelled();
    }
    // The record is emptied and removed before the unload begins, so lookups by name no longer
    // find a scene that is on its way out. Until the request ends, `NamesToUnload` still lists the
    // name as pending.
    record->m_descriptor = nullptr;
    record->m_background = nullptr;
    std::erase(m_currentManagedScenes, record);
    m_loadOptions.erase(sceneName);
    co_await TransitionManager::Instance().UnloadSceneAsync(record->Scene());
}

// ---- Several scenes ----

Host::Task<> VelinSceneController::UnloadScenesAsync(const std::vector<std::string>& sceneNames) {
    std::vector<Host::AnyTask> unloads;
    for (const std::string& name : sceneNames) {
        // All unloads are started before any is waited for, so different scenes unload side by
        // side. The list is not used after the return.
        unloads.push_back(UnloadSceneAsync(name));
    }
    return Host::WhenAll(std::move(unloads));
}

Host::Task<> VelinSceneController::UnloadAllSceneAsync() {
    const ReserveScope busy(VelinManager::Busy()->CreateToken(BusyPriorityType::MinorRoutine, this));
    SetActiveBlankScene();
    co_await UnloadAllButAsync({});
}

Host::Task<> VelinSceneController::UnloadPassingScenesAsync() {
    const ReserveScope busy(VelinManager::Busy()->CreateToken(BusyPriorityType::MinorRoutine, this));
    std::vector<std::string> names;
    std::ranges::transform(m_currentManagedScenes, std::back_inserter(names), &ManagedScene::Name);
    // Naming every managed scene as wanted spares the reusable ones. With a permanent scene, a
    // reusable one and one that has registered a descriptor, only the last is unloaded.
    co_await UnloadAllButAsync(names);
}

/// An event scene may have asked for a sub-scene just before it was unloaded. So this repeats until nothing is left.
Host::Task<> VelinSceneController::UnloadAllButAsync(std::vector<std::string> wanted) {
    for (auto names = NamesToUnload(wanted); !names.empty(); names = NamesToUnload(wanted)) {
        co_await UnloadScenesAsync(names);
    }
}

/// The scenes that are loaded or on their way, but for the permanent ones and the reusable ones among `wanted`.
std::vector<std::string> VelinSceneController::NamesToUnload(const std::vector<std::string>& wanted) const {
    std::vector<std::string> names;
    for (const auto& record : m_currentManagedScenes) {
        // With A and B wanted and only A reusable, B is listed in spite of being wanted.
        if (!record->IsPermanent() && !(record->IsReuseable() && std::ranges::count(wanted, record->Name()))) {
            names.push_back(record->Name());
        }
    }
    for (const auto& [name, request] : m_latestRequests) {
        // A pending request without a record is a load whose scene has not arrived or an unload
        // that has not ended. Another unload queued behind it covers both: it removes the scene,
        // or finds nothing and ends. `wanted` does not spare these.
        if (!request.IsDone() && !GetManagedScene(name)) {
            names.push_back(name);
        }
    }
    return names;
}

std::vector<Host::Ref<ObjBackground>> VelinSceneController::Backgrounds() const {
    std::vector<Host::Ref<ObjBackground>> backgrounds;
    for (const auto& record : m_currentManagedScenes) {
        if (record->VelinBackground()) {
            backgrounds.push_back(record->VelinBackground());
        }
    }
    return backgrounds;
}

void VelinSceneController::SetupContinuedScenes() const {
    // Both scene changes call this between unloading and loading, so it reaches the scenes that
    // stay and not the new ones.
    for (const auto& background : Backgrounds()) {
        background->SetupOnContinueSequence();
    }
}

// ---- The single-scene change ----

Host::Task<> VelinSceneController::LoadAndUnloadSingleSceneAsync(std::string sceneName, Token token) {
    const ReserveScope busy(VelinManager::Busy()->CreateToken(BusyPriorityType::MinorRoutine, this));
    m_subjectOnBeforeLoadAndUnloadScene.Publish();
    // Nothing is wanted here, so even a loaded scene of the same name goes and is loaded afresh.
    co_await UnloadAllButAsync({});
    token.ThrowIfCancelled();
    SetupContinuedScenes();
    co_await LoadSceneAsync(sceneName, true, SceneLoadOption(true, true));
    token.ThrowIfCancelled();
}

Host::Task<> VelinSceneController::ChangeToLocationAsync(IParamSceneLocation place, Token token) {
    // Reserved before the change begins, because the new scene may read the place while it starts
    // up.
    ReserveSpawnLocation(place);
    const auto release = [&] {  // or the next scene would use it
        // If other code has meanwhile reserved a place in another scene, that reservation stays.
        if (m_reservedSpawnLocation && m_reservedSpawnLocation->VelinSceneName == place.VelinSceneName) {
            ClearReservedSpawnLocation();
        }
    };
    try {
        co_await LoadAndUnloadSingleSceneAsync(place.VelinSceneName, token);
    } catch (...) {
        release();
        throw;
    }
    // The change's own busy token ended with the task above. Waiting while still holding it would
    // never end.
    co_await VelinManager::Busy()->WaitBusyAnyAsync(token);
    release();  // not every scene places the player
}

// ---- The multi-scene change ----

Host::Task<> VelinSceneController::LoadAndUnloadScenesAsync(std::vector<std::string> sceneNames, int activeIndex,
                                                            Token token) {
    const ReserveScope busy(VelinManager::Busy()->CreateToken(BusyPriorityType::MinorRoutine, this));
    m_subjectOnBeforeLoadAndUnloadScene.Publish();
    // This reaches all loaded scenes, including those that the change keeps, and they get one
    // frame before the unloading starts.
    for (const auto& background : Backgrounds()) {
        background->ResetToInitial();
    }
    co_await Host::NextFrame(token);
    Lifetime().ThrowIfCancelled();
    co_await UnloadAllButAsync(sceneNames);
    token.ThrowIfCancelled();
    SetupContinuedScenes();
    co_await LoadMissingScenesAsync(sceneNames, token);
    // The index counts empty entries too. For two names, -1 and 2 both lead to the blank scene.
    if (activeIndex >= 0 && activeIndex < std::ssize(sceneNames) && !sceneNames[activeIndex].empty()) {
        co_await SetActiveDescriptorAsync(sceneNames[activeIndex], token);
    } else {
        SetActiveBlankScene();
    }
    token.ThrowIfCancelled();
}

Host::Task<> VelinSceneController::LoadMissingScenesAsync(std::vector<std::string> sceneNames, Token token) {
    const auto isMissing = [this](const std::string& name) { return !name.empty() && !GetManagedScene(name); };
    // Counted before the loop, since each load makes one scene fewer missing. Of three names with
    // one loaded already, two are missing, so the light maps are cleared after both loads.
    const bool areSeveral = std::ranges::count_if(sceneNames, isMissing) > 1;
    for (const std::string& name : sceneNames) {
        // Tested again for each entry, so a name that is listed twice is loaded once.
        if (!isMissing(name)) {
            continue;
        }
        co_await LoadSceneAsync(name, false, SceneLoadOption(false, false));
        if (areSeveral) {  // the scene that becomes active brings its own
            Air().lightMaps.clear();
        }
        token.ThrowIfCancelled();
    }
}

Host::Task<> VelinSceneController::SetActiveDescriptorAsync(std::string sceneName, Token token) {
    // An event scene or a failed start-up throws here, before the active scene has been changed.
    const Descriptor descriptor = co_await GetOrWaitLoadedBackgroundDescriptor(sceneName, std::move(token));
    SetActiveScene(sceneName);
    // Other descriptors are not deactivated here, unlike in `ChangeActiveDescriptor`; the scenes
    // loaded by this change were given an option that is not active.
    descriptor->SetSceneDescriptorActive(true, true, true, false);
}

}  // namespace Fennic::Velin
