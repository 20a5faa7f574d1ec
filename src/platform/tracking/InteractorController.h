// Controls a hand's interactions on every device. Its three inputs name the buttons for gripping things, for using
// them, and for pressing elements of the user interface.
#pragma once

#include "host/interaction/HandController.h"
#include "host/objects/Ref.h"

namespace Fennic::Platform {

class BooleanInputBase;

class InteractorController final : public Host::HandController {
    HOST_TYPE(InteractorController, Host::HandController, HOST_FIELD(m_selectInput), HOST_FIELD(m_activateAction),
              HOST_FIELD(m_uiPressAction))

protected:
    void UpdateInput(Host::HandState& controllerState) override;

private:
    Host::Ref<BooleanInputBase> m_selectInput;
    Host::Ref<BooleanInputBase> m_activateAction;
    Host::Ref<BooleanInputBase> m_uiPressAction;
};

}  // namespace Fennic::Platform
