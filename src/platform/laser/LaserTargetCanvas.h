#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Fennic::Platform {

/// Makes the panel on its object respond to lasers. They hit only elements on the layers that lasers can hit, so each
/// button needs its own "$layer": "UI" in a menu, and "Prop" in a scene.
class LaserTargetCanvas final : public Host::Component {
    HOST_TYPE(LaserTargetCanvas, Host::Component)

protected:
    void OnStarted() override { FetchCameraAsync().Forget(); }

private:
    Host::Task<> FetchCameraAsync();
};

}  // namespace Fennic::Platform
