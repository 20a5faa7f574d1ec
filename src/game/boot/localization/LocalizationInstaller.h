// Binds the interfaces of LocaleInterfaces.h, the `LocalizationConfigurator` and the boot step for languages. It is one
// of the project's installers, and its table needs a row for every language that the menus offer:
//
//     { "m_conversionTable": [ { "locale": "ja", "language": "Japanese" }, { "locale": "en", "language": "English" } ] }
#pragma once

#include "game/boot/localization/LocaleInterfaces.h"
#include "host/injection/Installer.h"

namespace Fennic::Solvane::Localization::Infrastructures {

class LocalizationInstaller final : public Host::InstallerAsset {
    HOST_TYPE(LocalizationInstaller, Host::InstallerAsset, HOST_FIELD(m_conversionTable))

protected:
    void InstallBindings() override;

private:
    std::vector<LocaleConversionData> m_conversionTable;
};

}  // namespace Fennic::Solvane::Localization::Infrastructures
