// Provides the recentring of the headset to the game's container. Without a headset, recentring does nothing.
#pragma once

#include "host/injection/Installer.h"
#include "platform/xr_rig/IRecenterController.h"

namespace Fennic::Platform {

class OculusRecenterController final : public IRecenterController {
public:
    void Recenter() override;
};

class OculusPoseInstaller final : public Host::InstallerAsset {
    HOST_TYPE(OculusPoseInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Fennic::Platform
