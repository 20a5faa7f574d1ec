// The game's info menu, which a tutorial can keep open while a sequence plays.
#pragma once

namespace Fennic::Velin {

class IInfoMenu {
public:
    virtual ~IInfoMenu() = default;
    virtual bool IsOpen() const = 0;
};

}  // namespace Fennic::Velin
