/*
 * Serves several kinds of scene with one class by testing the mode in its hooks. An event scene
 * enters, starts its sub-scene loads together and waits for them, then registers preloads and
 * unloads sequences after a busy wait. A background scene only changes its sound on activation.
 * The camera overrides apply in every mode.
 */
#include "engine/scenes/descriptors/VelinSceneDescriptor.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/ParamSceneCameraView.h"

namespace Fennic::Velin {

BusyPriorityType VelinSceneDescriptor::WaitBusyPriorityBeforeComplete() const {
    return IsEventScene() ? BusyPriorityType::LoadingScreen : BusyPriorityType::COUNT;
}

Host::Task<> VelinSceneDescriptor::InternalInitializeSceneEarlyAsync(SceneLoadOption loadOption, Token) {
    if (IsEventScene()) {
        EnterScene(loadOption);
        co_await WhileBusyAsync(Host::WhenAll(StartSceneLoads(loadOption)));
    }
}

/// Only the first background scene may apply its overrides, and only if this scene may apply its own.
std::vector<Host::Task<>> VelinSceneDescriptor::StartSceneLoads(SceneLoadOption loadOption) const {
    std::vector<Host::Task<>> loads;
    const auto load = [&](const std::string& name, bool isBackground) {
        if (!name.empty()) {
            // `loads` is still empty only for the first name that is not blank. With no storyline
            // scene and the list {"", "A", "B"}, A may apply its overrides and B may not.
            const SceneLoadOption option(true, isBackground && loads.empty() && loadOption.IsApplyOverrides());
            loads.push_back(VelinManager::Scenes()->LoadSceneAsync(name, false, option));
        }
    };
    // A missing storyline scene becomes an empty name, which `load` skips without using up the
    // first place.
    load(GetSceneNameByStoryline().value_or(""), true);
    for (const std::string& name : ScenesToAdd()) {
        load(name, true);
    }
    // These pass false, so they get no overrides even if no background was loaded before them.
    for (const std::string& name : ScenesToAddEvt()) {
        load(name, false);
    }
    return loads;
}

Host::Task<> VelinSceneDescriptor::InternalInitializeSceneAsync(SceneLoadOption, Token token) {
    if (IsEventScene()) {
        RegisterPreloads();
        co_await VelinManager::Busy()->WaitBusyAsync(BusyPriorityType::MinorRoutine, token);
        VelinManager::Sequence()->UnloadUnnessarySequence();
    }
}

void VelinSceneDescriptor::InternalOnSceneDescriptorActivated() {
    if (m_mode == DescriptorModeType::Background) {
        ChangeSoundScene();
    }
}

void VelinSceneDescriptor::ApplySceneOverrides() {
    // The fields are copied into a temporary view so that this class follows the same rules as the
    // other descriptors, including the reset of clip planes that are not overridden.
    ParamSceneCameraView view;
    view.SetIsOverrideCameraClearColor(m_isOverrideCameraClearColor);
    view.SetCameraClearColor(m_cameraClearColor);
    view.SetIsOverrideCameraNear(m_isOverrideCameraNear);
    view.SetCameraNear(m_cameraNear);
    view.SetIsOverrideCameraFar(m_isOverrideCameraFar);
    view.SetCameraFar(m_cameraFar);
    ParamSceneCameraViewHelper::Apply(view, this);
}

}  // namespace Fennic::Velin
