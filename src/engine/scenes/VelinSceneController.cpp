// The controller's life, its records of the loaded scenes, and which of them is active.
#include "engine/scenes/VelinSceneController.h"

#include "engine/core/data/DataSceneConfig.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/TransitionManager.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/scenes/descriptors/SceneDescriptorHelper.h"
#include "engine/state/StorylineController.h"
#include "host/frame/Waits.h"
#include "sound/game/SoundManagerSolvane.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Velin {

// Keeps one record for each loaded scene and switches which scene and which descriptor are active.
// A record is made by whichever comes first, the end of a load or the registration of the scene's
// descriptor; both go through `GetOrCreateManagedScene`, so the later one finds the record of the
// earlier. The background and the descriptor are then attached to that record by name. The waiting
// methods at the end look a record up, take its descriptor and wait for that descriptor's
// start-up, and report failure by exception, not by null.
VelinSceneController::VelinSceneController(const DataSceneConfig& config) : m_blankSceneName(config.BlankScene.Name()) {
    for (const SceneObject& scene : config.BuiltInScenes) {
        m_builtInScenesHash.insert(scene.Name());
    }
    WhenDestroyed([] {  // with the hub: the next one begins without the scenes of this one
        if (TransitionManager::HasInstance()) {
            TransitionManager::Instance().Dispose();
        }
    });
}

void VelinSceneController::OnVelinStart() {
    SubscribeOverrides();
    FNSound::SoundManagerSolvane::SetEngine(this);
    // Nothing waits for the blank scene here, so code that runs right after the start may find no
    // record of it yet.
    VelinManager::Busy()->ProcessBusyForget(LoadBlankSceneAsync(), BusyPriorityType::MinorRoutine, this);
}

void VelinSceneController::OnVelinClose() {
    ReleaseOverrides();
    m_obSceneLoadCompleted.Complete();
    m_subjectOnBeforeLoadAndUnloadScene.Complete();
    UnloadAllSceneAsync().Forget();
}

bool VelinSceneController::IsAnyBusy() const {
    return VelinManager::Busy()->IsAnyBusy();
}

// ---- Records ----

std::shared_ptr<ManagedScene> VelinSceneController::GetManagedScene(const std::string& name) const {
    const auto found = std::ranges::find(m_currentManagedScenes, name, &ManagedScene::Name);
    // An empty name gives null, whatever the search has found.
    return name.empty() || found == m_currentManagedScenes.end() ? nullptr : *found;
}

bool VelinSceneController::TryGetManagedScene(const std::string& name, std::shared_ptr<ManagedScene>& record) const {
    // On failure this overwrites the caller's pointer with null; an earlier value does not
    // survive.
    record = GetManagedScene(name);
    return record != nullptr;
}

std::shared_ptr<ManagedScene> VelinSceneController::GetOrCreateManagedScene(const Host::Scene& scene) {
    if (!scene.IsValid()) {
        throw Host::ArgumentException("Only a loaded scene can be managed.", "scene");
    }
    // The name alone decides. If it is managed already, the record keeps the scene it was made
    // with, and the handle passed here is not stored.
    const auto record = GetManagedScene(scene.Name());
    return record ? record : m_currentManagedScenes.emplace_back(std::make_shared<ManagedScene>(scene));
}

std::shared_ptr<ManagedScene> VelinSceneController::GetCurrentManagedScene() const {
    const Host::Scene& current = TransitionManager::Instance().CurrentScene();
    return current.IsValid() ? GetManagedScene(current.Name()) : nullptr;
}

std::vector<Host::Ref<BaseSceneDescriptor>> VelinSceneController::GetEnumerableDescriptors() const {
    std::vector<Descriptor> descriptors;
    for (const auto& record : m_currentManagedScenes) {
        // Records without a descriptor are left out, so positions in the result do not match those
        // in `m_currentManagedScenes`. The result is a separate list, which stays valid while
        // scenes come and go.
        if (record->Descriptor()) {
            descriptors.push_back(record->Descriptor());
        }
    }
    return descriptors;
}

SceneLoadOption VelinSceneController::GetSceneLoadOption(const std::string& sceneName) const {
    // A load stores its option before it begins, so a descriptor that starts during the load can
    // already read it here. The unload erases it.
    const auto found = m_loadOptions.find(sceneName);
    return found == m_loadOptions.end() ? DefaultSceneLoadOption : found->second;
}

bool VelinSceneController::RegisterSceneDescriptor(const std::string& name, const Descriptor& descriptor) {
    auto record = GetManagedScene(name);
    if (!record) {  // a descriptor starts before the load of its scene has ended
        record = GetOrCreateManagedScene(descriptor->Scene());
    }
    if (record->m_descriptor) {
        return false;
    }
    record->m_descriptor = descriptor;
    // `NamesToUnload` spares only reusable records. With the flag cleared, the next multi-scene
    // change unloads this scene even if it is wanted again, and then loads it anew.
    record->m_isReuseable = false;
    return true;
}

bool VelinSceneController::RegisterBackground(const std::string& name, const Host::Ref<ObjBackground>& background) {
    const auto record = GetManagedScene(name);
    // Unlike a descriptor, a background never creates the record, and a later one replaces an
    // earlier one.
    if (record) {
        record->m_background = background;
    }
    return record != nullptr;
}

// ---- The active scene ----

void VelinSceneController::SetActiveScene(const std::string& sceneName) {
    if (!sceneName.empty()) {
        TransitionManager::Instance().SetActiveScene(sceneName);
    }
}

void VelinSceneController::ChangeActiveDescriptor(const Descriptor& descriptor) {
    for (const Descriptor& other : GetEnumerableDescriptors()) {
        // Event scenes keep their state. With an empty `descriptor`, all other scenes are
        // deactivated and the method ends after the loop.
        if (other && other != descriptor && !SceneDescriptorHelper::IsTypeEvent(other)) {
            other->SetSceneDescriptorActive(false, false, true, false);
        }
    }
    if (!descriptor) {
        return;
    }
    const bool isChanged = descriptor->SetSceneDescriptorActive(true, false, true, false);
    if (VelinManager::Storyline()->CurrentStoryProcessMode() == StoryProcessModeType::SequenceBased) {
        SetActiveScene(descriptor->SceneName());
    }
    // Activating a descriptor that reports no change does not apply its overrides a second time.
    if (isChanged) {
        descriptor->ApplySceneOverrides();
    }
}

// ---- Waiting for a descriptor ----

Host::Task<Host::Ref<BaseSceneDescriptor>> VelinSceneController::FindDescriptorAsync(std::string name, Token token) {
    if (!GetManagedScene(name)) {
        co_await Host::NextFrame(token);
    }
    // The records may have changed during the frame, so the lookup is repeated. A record without a
    // descriptor gets no further frame and fails at once.
    const auto record = GetManagedScene(name);
    if (!record) {
        throw Host::InvalidOperationException("Unexpected NULL managedScene.");
    }
    if (!record->Descriptor()) {
        throw Host::InvalidOperationException("Unexpected NULL descriptor.");
    }
    co_return record->Descriptor();
}

Host::Task<Host::Ref<BaseSceneDescriptor>> VelinSceneController::GetOrWaitManagedAndLoadedDescriptor(std::string name,
                                                                                                     Token token) {
    const Descriptor descriptor = co_await FindDescriptorAsync(name, token);
    // The descriptor is tested again after the wait, because its scene may have been unloaded
    // meanwhile. A successful wait is not enough then.
    if (!co_await descriptor->WaitLoadCompletedAsync(token) || !descriptor) {
        co_await Host::NextFrame(token);  // a caller that is unloaded with the scene is cancelled here instead
        throw Host::InvalidOperationException(fmt::format("The scene {} did not complete its start-up.", name));
    }
    co_return descriptor;
}

Host::Task<Host::Ref<BaseSceneDescriptor>> VelinSceneController::GetOrWaitLoadedBackgroundDescriptor(std::string name,
                                                                                                     Token token) {
    // The type has to be tested before the wait for the start-up. A busy caller would otherwise be
    // stuck in that wait and never reach the test.
    if (SceneDescriptorHelper::IsTypeEvent(co_await FindDescriptorAsync(name, token))) {
        throw Host::InvalidOperationException(fmt::format(
            "{} is an event scene. It can be neither the active scene of a sequence nor a first sub-scene.", name));
    }
    co_return co_await GetOrWaitManagedAndLoadedDescriptor(name, token);
}

}  // namespace Fennic::Velin
