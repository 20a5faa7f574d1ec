#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Fennic::Platform {

/// Lets lasers hit the panel on its object, as soon as there are any.
class LaserTargetCanvas final : public Host::Component {
    HOST_TYPE(LaserTargetCanvas, Host::Component)

protected:
    void OnStarted() override { FetchCameraAsync().Forget(); }

private:
    Host::Task<> FetchCameraAsync();
};

}  // namespace Fennic::Platform
