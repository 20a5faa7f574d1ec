#pragma once

namespace Fennic::Platform {

/// Recentres the view: the player's present position becomes the middle of the tracked room.
class IRecenterController {
public:
    virtual ~IRecenterController() = default;
    virtual void Recenter() = 0;
};

}  // namespace Fennic::Platform
