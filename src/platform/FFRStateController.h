// How coarsely the headset may draw the edges of the view, where the eye sees little. Whoever reserved last has it:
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

    /// Back to the level before the latest reservation, whoever made that.
    void Dispose(const Host::Identity& source);

    /// Tells the headset at once, whatever is reserved.
    void SetFFR(Mode mode);

private:
    Host::ReactiveValue<Mode> m_currentMode;
    std::vector<Mode> m_modeStacks;
    Host::Subscription m_following;
};

}  // namespace Fennic::Platform
