/*
 * Both components read the state at the moment of the call and keep no copy of it.
 */
#include "game/devices/puzzle/stages/StateActivators.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane {

using Velin::VelinManager;

void ConditionalObjects::ActivateWithFileFlag::SetActiveByFlag() {
    // With `m_isActiveOnFlag` false the test is inverted: the object shows while the switch is
    // off.
    Self()->SetActive(VelinManager::States()->GetFileSwitch(m_flagID) == m_isActiveOnFlag);
}

void Trigger::TriggerLocalVariable::TryPlayEvent() {
    if (VelinManager::States()->LocalState().GetVariable(m_variableIndex) != m_variableValue) {
        return;
    }
    // Fetched before the event, whose handlers might destroy this component.
    const Host::Ref<Host::SceneObject> toDeactivate = m_isDeactivateOnPlay ? Self() : nullptr;
    m_onValidEvent.Invoke();
    if (toDeactivate) {
        toDeactivate->SetActive(false);
    }
}

}  // namespace Fennic::Solvane
