// Offers what the hub and its users need, as far as nobody else does: the hub itself and the interaction manager of the
// scene, and a pause stream that stays silent.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Platform {

class PlatformInstaller final : public Host::InstallerComponent {
    HOST_TYPE(PlatformInstaller, Host::InstallerComponent)

protected:
    void InstallBindings() override;
};

}  // namespace Fennic::Platform
