/*
 * Binds the controller to its own type and passes the two preset lists on in the order of its
 * constructor: switches first, then variables.
 */
#include "game/save_state/SaveStateInstaller.h"

#include "game/save_state/StorylineSaveStateController.h"

namespace Fennic::Solvane::SaveState::Infrastructure {

void SaveStateInstaller::InstallBindings() {
    using States::Storyline::StorylineSaveStateController;
    Bind<StorylineSaveStateController>().To<StorylineSaveStateController>(m_dataStorylineFlagSet,
                                                                          m_dataStorylineVariableSet);
}

}  // namespace Fennic::Solvane::SaveState::Infrastructure
