/*
 * Puts the component, installer and entry point types of the boot into one registry. It only names
 * the types and creates none of them, so registering has no effect on a running scene.
 * Localization and title types come from two functions of their own, called last with the same
 * registry.
 */
#include "game/boot/BootTypes.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "foundation/core/CommonSetting.h"
#include "foundation/core/IPermanentLoader.h"
#include "game/boot/BootInstallers.h"
#include "game/boot/BootRequest.h"
#include "game/boot/BootSequence.h"
#include "game/boot/IBootInitializer.h"
#include "game/boot/SceneUtilities.h"
#include "game/boot/TitleSceneLoader.h"
#include "game/boot/first_run/LightPathEntryPoint.h"
#include "game/boot/first_run/PreTitleEntryPoint.h"
#include "game/boot/first_run/PreTitleMenuController.h"
#include "game/boot/first_run/TitleMenuCommonInstaller.h"
#include "game/boot/localization/LocalizationConfigurator.h"
#include "game/boot/localization/LocalizationTypes.h"
#include "game/boot/title/TitleTypes.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/settings/IConfigSaveController.h"
#include "game/save_state/StorylineSaveStateController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/pointer/PointerSource.h"
#include "platform/VRPlatformManager.h"
#include "platform/xr_rig/IRecenterController.h"

namespace Fennic::Solvane {

// The registry is borrowed for the call and nothing here keeps it. A new component of the boot has
// to join one of these lists, or content cannot use it.
void RegisterBootTypes(Host::TypeRegistry& types) {
    types.Add<PreBootSequence, BootSequence, BootInitialization::Infrastructure::BootInitializationInstaller>();
    types.Add<PermanentLoaderInstaller, Permanent::Infrastructure::PermanentSceneInstaller>();
    types.Add<TitleSceneLoad::Infrastructure::TitleSceneLoadInstaller>();
    // Adding LogDiable here leaves the log on; it goes off when a scene creates such a component.
    types.Add<LogDiable, ObjectDestroyer, TempReferences>();
    types.Add<PreTitle::PreTitleEntryPoint, PreTitle::PreTitleMenuController>();
    // The pre-title menu waits on this button type too, for languages as well as options.
    types.Add<LightPath::LightPathEntryPoint, LightPath::AwaitableButton>();
    types.Add<TitleMenuCommon::Infrastructures::TitleMenuCommonInstaller>();
    RegisterLocalizationTypes(types);
    RegisterTitleTypes(types);
}

}  // namespace Fennic::Solvane
