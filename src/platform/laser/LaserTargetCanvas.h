#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Fennic::Platform {

/// Lets lasers hit the panel on its object, as soon as there are any. They hit only those of its elements that are on
/// one of their layers: each button needs its own "$layer": "UI".
class LaserTargetCanvas final : public Host::Component {
    HOST_TYPE(LaserTargetCanvas, Host::Component)

protected:
    void OnStarted() override { FetchCameraAsync().Forget(); }

private:
    Host::Task<> FetchCameraAsync();
};

}  // namespace Fennic::Platform
