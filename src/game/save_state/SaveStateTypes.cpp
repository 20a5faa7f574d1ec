/*
 * Registers the two kinds of preset data, the installer that holds them and the updater. The
 * controller is not listed, as the installer binds it.
 */
#include "game/save_state/SaveStateTypes.h"

#include "game/save_state/SaveStateInstaller.h"
#include "game/save_state/StorylineSaveStateUpdater.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterSaveStateTypes(Host::TypeRegistry& types) {
    types.Add<Data::DataStorylineFlagSet, Data::DataStorylineVariableSet>();
    types.Add<SaveState::Infrastructure::SaveStateInstaller, States::Storyline::StorylineSaveStateUpdater>();
}

}  // namespace Fennic::Solvane
