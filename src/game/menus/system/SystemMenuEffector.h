// Tints the world while the system menu is open. Materials that set "_MonochromeEnabled" to 0 keep their colours.
#pragma once

#include "effects/shading/MonochromeController.h"

namespace Fennic::Solvane::SystemMenu {

class SystemMenuEffector final : public Host::Component {
    HOST_TYPE(SystemMenuEffector, Host::Component, HOST_FIELD(m_sepiaRate), HOST_FIELD(m_sepiaColor),
              HOST_OPERATION(Apply), HOST_OPERATION(ResetValue))

public:
    /// Does nothing in a game without a `MonochromeController`.
    void Apply();
    void ResetValue();

protected:
    void OnDestroyed() override { ResetValue(); }

private:
    float m_sepiaRate = 0;  // from 0 (all colours) to 1
    Host::Color m_sepiaColor{1, 1, 1};

    std::shared_ptr<MonochromeController::Handle> m_handle;
};

}  // namespace Fennic::Solvane::SystemMenu
