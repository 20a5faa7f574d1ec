#include "game/exploration/dream/SceneSwap.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <ranges>

namespace Fennic::Solvane::Visor::SceneSwap {
namespace {

using Velin::VelinManager;
using Pair = std::array<std::string, 2>;  // the names of an event scene and of its background
using Descriptors = std::vector<Host::Ref<Velin::BaseSceneDescriptor>>;

Pair BaseOf(const ExtendedDreamModel& area) {
    return {area.BaseEvtSceneName(), area.BaseAdvSceneName()};
}

Pair TwinOf(const ExtendedDreamModel& area) {
    return {area.ExtendedDreamEvtSceneName(), area.ExtendedDreamAdvSceneName()};
}

std::shared_ptr<Velin::ManagedScene> Require(const std::string& name) {
    auto scene = VelinManager::Scenes()->GetManagedScene(name);
    if (!scene) {
        throw Host::InvalidOperationException("Failed to get ManagedScene for " + name);
    }
    return scene;
}

/// The event scene comes last, so that its sky and clip planes count over those of its background, as after any load.
void Switch(const Pair& pair, bool isOn) {
    for (const std::string& name : pair | std::views::reverse) {
        if (const auto scene = VelinManager::Scenes()->GetManagedScene(name); scene && scene->Descriptor()) {
            scene->Descriptor()->SetSceneDescriptorActive(isOn, true, true, false);
        }
    }
}

/// Loads the twin's event scene, whose descriptor adds the background. The player stays as he stands and looks.
Host::Task<> LoadTwinAsync(std::string name, Host::CancellationToken token) {
    co_await VelinManager::Scenes()->LoadSceneAsync(name, false, {true, true, false});
    token.ThrowIfCancelled();
    const auto descriptor = Require(name)->Descriptor();
    if (!descriptor || !co_await descriptor->WaitLoadCompletedAsync(token)) {
        throw Host::InvalidOperationException(fmt::format("The scene {} did not complete its start-up.", name));
    }
}

/// Whether the player is still in this scene. When he is not, whoever changes the scene sees to all that is loaded.
bool IsCurrent(const std::shared_ptr<Velin::ManagedScene>& scene) {
    return VelinManager::HasInstance() && VelinManager::Scenes()->GetCurrentManagedScene() == scene;
}

/// Unloads a twin that has not come up, with the scenes that it has added, so that the next attempt starts afresh.
Host::Task<> UnloadTwinAsync(Pair twin, Descriptors before, std::shared_ptr<Velin::ManagedScene> base) {
    co_await VelinManager::Scenes()->UnloadSceneAsync(twin.front());
    if (!IsCurrent(base)) {
        co_return;
    }
    std::vector<std::string> added;
    for (const auto& descriptor : VelinManager::Scenes()->GetEnumerableDescriptors()) {
        if (std::ranges::count(before, descriptor) == 0) {
            added.push_back(descriptor->SceneName());
        }
    }
    co_await VelinManager::Scenes()->UnloadScenesAsync(added);
}

}  // namespace

Host::Task<> ToTwinAsync(ExtendedDreamModel area, Host::CancellationToken token) {
    const Pair twin = TwinOf(area);
    const auto base = VelinManager::Scenes()->GetCurrentManagedScene();
    const Descriptors before = VelinManager::Scenes()->GetEnumerableDescriptors();
    const bool isFirstVisit = !VelinManager::Scenes()->GetManagedScene(twin.front());

    std::exception_ptr failure;
    try {
        Switch(BaseOf(area), false);
        if (isFirstVisit) {
            co_await LoadTwinAsync(twin.front(), token);
        }
        std::ranges::for_each(twin, Require);
        Switch(twin, true);
        co_return;
    } catch (...) {
        failure = std::current_exception();
    }

    if (isFirstVisit && IsCurrent(base)) {
        co_await UnloadTwinAsync(twin, before, base);
    }
    if (!IsCurrent(base)) {
        throw Host::CancelledException();
    }
    Switch(BaseOf(area), true);
    std::rethrow_exception(failure);
}

void ToBase(const ExtendedDreamModel& area) {
    std::ranges::for_each(BaseOf(area), Require);
    Switch(TwinOf(area), false);
    Switch(BaseOf(area), true);
}

}  // namespace Fennic::Solvane::Visor::SceneSwap
