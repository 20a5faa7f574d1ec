// How the player moves about, as far as the core of the engine has a say in it.
#pragma once

namespace Fennic::Velin {

class ILocomotionController {
public:
    virtual ~ILocomotionController() = default;

    /// Once, before any controller of the engine starts.
    virtual void Initialize() = 0;
};

}  // namespace Fennic::Velin
