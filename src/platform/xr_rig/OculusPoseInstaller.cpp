/*
 * Binds the recentring interface to a controller that drops, rather than queues, a request made
 * before the headset is ready.
 */
#include "platform/xr_rig/OculusPoseInstaller.h"

#include "host/headset/Headset.h"

namespace Fennic::Platform {

void OculusRecenterController::Recenter() {
    if (Host::Headset::IsReady()) {
        Host::Headset::Recentre();
    }
}

void OculusPoseInstaller::InstallBindings() {
    Bind<IRecenterController>().To<OculusRecenterController>();
}

}  // namespace Fennic::Platform
