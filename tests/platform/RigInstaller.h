// Binds what the game's own installers would bind, unless the test does so itself: the scene's platform hub and
// interaction manager, and a pause stream that never publishes.
#pragma once

#include "host/injection/Installer.h"
#include "host/interaction/InteractionManager.h"
#include "host/streams/Messages.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Platform {

class RigInstaller final : public Host::InstallerComponent {
    HOST_TYPE(RigInstaller, Host::InstallerComponent)

public:
    static void Register(Host::TypeRegistry& types) { types.Add<RigInstaller>(); }

protected:
    void InstallBindings() override {
        Bind<VRPlatformManager>().FromScene<VRPlatformManager>().IfUnbound();
        Bind<Host::InteractionManager>().FromScene<Host::InteractionManager>().IfUnbound();
        Bind<VRPlatformManager::PauseStream>().To<Host::MessageChannel<Solvane::Pause::PauseData>>().IfUnbound();
    }
};

}  // namespace Fennic::Platform
