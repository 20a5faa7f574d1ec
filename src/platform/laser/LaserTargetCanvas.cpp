/*
 * Gives the panel on this object the laser module's camera for its events, first waiting for that
 * camera if there is none when the component starts.
 */
#include "platform/laser/LaserTargetCanvas.h"

#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/panel/Panel.h"
#include "platform/laser/LaserInputModule.h"

namespace Fennic::Platform {

Host::Task<> LaserTargetCanvas::FetchCameraAsync() {
    if (!LaserInputModule::ModuleCamera()) {
        co_await Host::WaitUntil([] { return LaserInputModule::ModuleCamera() != nullptr; }, Lifetime());
    }
    Self()->Get<Host::Panel>()->SetEventCamera(LaserInputModule::ModuleCamera());
}

}  // namespace Fennic::Platform
