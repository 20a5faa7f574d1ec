// Controls foveated rendering: how much the headset reduces the resolution at the edges of the view. The latest
// reservation counts:
//
//     VRPlatformManager::FFRState()->Reserve(FFRStateController::Mode::Off, this);
//     VRPlatformManager::FFRState()->Dispose(this);
#pragma once

#include "host/objects/Identity.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Fennic::Platform {

class FFRStateController {
public:
    HOST_INNER_ENUM(Mode, Off, Low, Medium, High, HighTop, Count)

    explicit FFRStateController(Mode defualtFFRLevel);

    void Reserve(Mode mode, const Host::Identity& source);

    /// Ends the latest reservation, whoever made it, and returns to the level before it.
    void Dispose(const Host::Identity& source);

    /// Sets the headset's level directly, without regard to reservations.
    void SetFFR(Mode mode);

private:
    Host::ReactiveValue<Mode> m_currentMode;
    std::vector<Mode> m_modeStacks;
    Host::Subscription m_following;
};

}  // namespace Fennic::Platform
