// Connects the language and option panels of a scene with the settings. The title and both scenes of the first run name
// it: "$installers": ["Menus/TitleMenuCommonInstaller"].
//
// The scene must have both a `LanguageSubMenu` and an `OptionSubMenu`, active or not.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane::TitleMenuCommon::Infrastructures {

class TitleMenuCommonInstaller final : public Host::InstallerAsset {
    HOST_TYPE(TitleMenuCommonInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Fennic::Solvane::TitleMenuCommon::Infrastructures
