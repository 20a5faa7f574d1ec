/*
 * Finds the scene that a background command is meant for, loads it first if the command asks for
 * that, and passes its descriptor or background to the derived class. `PlayAsync` fixes this
 * order, and derived classes fill in the steps through the virtual methods.
 */
#include "engine/commands/scene/BaseCommandBackground.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "host/base/Log.h"
#include "host/frame/Waits.h"

#include <fmt/format.h>

namespace Fennic::Velin {

std::shared_ptr<ManagedScene> BaseCommandBackground::GetTargetedManagedScene() const {
    const auto& scenes = VelinManager::Scenes();
    return UseAnotherBackground ? scenes->GetManagedScene(TargetNameBackground) : scenes->GetCurrentManagedScene();
}

Host::Task<> BaseCommandBackground::LoadSceneAsync() {
    OnBeforeSceneLoad();
    co_await VelinManager::Scenes()->LoadSceneAsync(TargetNameBackground, false, CreateSceneLoadOption());
    // Without this wait `PlayAsync` could find neither a descriptor nor a background, and the
    // command would do nothing. A scene with a descriptor can go on at once.
    if (const auto scene = GetTargetedManagedScene(); scene && !scene->Descriptor()) {
        co_await Host::NextFrame();  // an `ObjBackground` registers in the frame after its load
    }
}

Host::Task<> BaseCommandBackground::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    // The current scene is never loaded from here. For `CommandBackgroundSetActive`,
    // `ToggleDisable` makes `InternalIsTryLoadScene()` false even with `IsTryLoadScene` set, so
    // nothing is loaded just to be hidden.
    if (UseAnotherBackground && InternalIsTryLoadScene() && !GetTargetedManagedScene()) {
        if (!VelinManager::Scenes()->SceneExists(TargetNameBackground)) {
            Host::Log::Error(fmt::format("{} There is no scene \"{}\".", ToString(), TargetNameBackground));
            co_return;
        }
        co_await LoadSceneAsync();
    }
    // Looked up again, since the load may have just added it. The shared pointer keeps the
    // `ManagedScene` alive while the work below is awaited.
    const auto scene = GetTargetedManagedScene();
    if (scene && scene->Descriptor()) {
        co_await PlayWithDescriptorAsync(*scene->Descriptor());
    } else if (scene && scene->VelinBackground()) {
        co_await PlayWithBackgroundAsync(*scene->VelinBackground());
    }
}

}  // namespace Fennic::Velin
