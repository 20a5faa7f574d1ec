/*
 * Carries out the background commands by handing each one to the scene controller, the scene's
 * descriptor or an addon of its `ObjBackground`. The base class finds the scene and then calls one
 * of the two play methods, so none of them has to look it up. `OnBeforeSceneLoad` comes earlier,
 * and just when a missing scene is about to be loaded. Apart from the unloading, which hands back
 * the controller's task, the methods return an empty task and so hold up nothing.
 */
#include "engine/commands/scene/BackgroundCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/BackgroundAddonChangeColor.h"
#include "engine/scenes/BackgroundAddonInteraction.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

namespace Fennic::Velin {

// Takes the active descriptor away before the new scene loads; `PlayWithDescriptorAsync` sets the
// new one afterwards.
void CommandBackgroundSetActive::OnBeforeSceneLoad() {
    if (IsChangeScene()) {
        VelinManager::Scenes()->ChangeActiveDescriptor(nullptr);
    }
}

Host::Task<> CommandBackgroundSetActive::PlayWithDescriptorAsync(BaseSceneDescriptor& descriptor) {
    if (IsChangeScene()) {
        VelinManager::Scenes()->ChangeActiveDescriptor(&descriptor);
    } else {
        // Just the two toggle modes get here, so `IsToBeShown()` is true for `ToggleEnable` and
        // false for `ToggleDisable`.
        descriptor.SetSceneDescriptorActive(IsToBeShown(), false, true, false);
    }
    return {};
}

Host::Task<> CommandBackgroundSetActive::PlayWithBackgroundAsync(ObjBackground& background) {
    if (IsChangeScene()) {
        // This goes by the name, not by `background`. Both mean the same scene as long as
        // `UseAnotherBackground` keeps the true from the constructor.
        VelinManager::Scenes()->SetActiveScene(TargetNameBackground);
    } else {
        background.SetBackgroundActiveWithoutScene(IsToBeShown());
    }
    return {};
}

Host::Task<> CommandBackgroundDestroy::UnloadAsync() const {
    return VelinManager::Scenes()->UnloadSceneAsync(TargetNameBackground);
}

Host::Task<> CommandBackgroundChangeColor::PlayWithBackgroundAsync(ObjBackground& background) {
    if (const auto colors = background.GetAddon<BackgroundAddonChangeColor>()) {
        colors->ChangeColor(TargetColor, Duration);
    }
    return {};
}

Host::Task<> CommandBackgroundInteraction::PlayWithBackgroundAsync(ObjBackground& background) {
    const auto arms = background.GetAddon<BackgroundAddonInteraction>();
    if (arms && InteractionStartFlag) {
        arms->StopInteraction(BackgroundInteractionIndex);
    } else if (arms) {
        // The addon is tested again for this branch, because a background without one must pass
        // through both.
        arms->StartInteraction(BackgroundInteractionIndex);
    }
    return {};
}

}  // namespace Fennic::Velin
