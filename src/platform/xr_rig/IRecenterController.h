#pragma once

namespace Fennic::Platform {

/// Puts the player back to the middle of his room.
class IRecenterController {
public:
    virtual ~IRecenterController() = default;
    virtual void Recenter() = 0;
};

}  // namespace Fennic::Platform
