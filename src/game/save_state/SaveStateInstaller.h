// Binds the `StorylineSaveStateController`, and gives it the presets of the story.
#pragma once

#include "game/save_state/DataStorylineSet.h"
#include "host/injection/Installer.h"

namespace Fennic::Solvane::SaveState::Infrastructure {

class SaveStateInstaller final : public Host::InstallerAsset {
    HOST_TYPE(SaveStateInstaller, Host::InstallerAsset, HOST_FIELD(m_dataStorylineFlagSet),
              HOST_FIELD(m_dataStorylineVariableSet))

protected:
    void InstallBindings() override;

private:
    std::vector<Host::Ref<Data::DataStorylineFlagSet>> m_dataStorylineFlagSet;
    std::vector<Host::Ref<Data::DataStorylineVariableSet>> m_dataStorylineVariableSet;
};

}  // namespace Fennic::Solvane::SaveState::Infrastructure
