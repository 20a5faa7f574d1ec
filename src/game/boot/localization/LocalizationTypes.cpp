/*
 * Enters the types of localization that content can name in the registry passed by the caller.
 */
#include "game/boot/localization/LocalizationTypes.h"

#include "game/boot/localization/LocaleBehaviourSynchronizer.h"
#include "game/boot/localization/LocalizationInstaller.h"
#include "game/boot/localization/LocalizedAssetEvents.h"
#include "game/boot/localization/LocalizedDataText.h"
#include "game/boot/localization/VelinLocaleSelector.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterLocalizationTypes(Host::TypeRegistry& types) {
    using namespace Localization;
    // The installer is registered, but not the services it binds: the container makes those, and
    // content does not name them.
    types.Add<Infrastructures::LocalizationInstaller, VelinLocaleSelector>();
    types.Add<LocaleBehaviourSynchronizer, LocalizedMaterialEvent, LocalizedFontEvent, LocalizedSpriteEvent>();
    types.Add<LocalizedTextBasicData, LocalizedTextNameData>();
}

}  // namespace Fennic::Solvane
