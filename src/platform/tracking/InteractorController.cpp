/*
 * Fills the hand state from the three configured inputs after the base class has updated it, so
 * these three values are written last.
 */
#include "platform/tracking/InteractorController.h"

#include "platform/devices/ButtonInputs.h"

namespace Fennic::Platform {

void InteractorController::UpdateInput(Host::HandState& controllerState) {
    HandController::UpdateInput(controllerState);
    controllerState.select.Set(m_selectInput->Validate());
    controllerState.activate.Set(m_activateAction->Validate());
    controllerState.interfacePress.Set(m_uiPressAction->Validate());
}

}  // namespace Fennic::Platform
