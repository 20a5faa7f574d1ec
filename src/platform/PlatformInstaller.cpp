/*
 * Binds fallbacks, among them two of the arguments that `VRPlatformManager::Construct` receives;
 * `IfUnbound` gives way to a binding that exists already, such as a working pause channel.
 */
#include "platform/PlatformInstaller.h"

#include "host/interaction/InteractionManager.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Platform {

void PlatformInstaller::InstallBindings() {
    Bind<VRPlatformManager>().FromScene<VRPlatformManager>().IfUnbound();
    Bind<Host::InteractionManager>().FromScene<Host::InteractionManager>().IfUnbound();
    Bind<VRPlatformManager::PauseStream>().To<Host::MessageChannel<Solvane::Pause::PauseData>>().IfUnbound();
}

}  // namespace Fennic::Platform
