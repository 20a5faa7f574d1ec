/*
 * Writes the given value to the local state of the shared state controller, at the index that
 * content chose.
 */
#include "game/exploration/tables/LocalVariableSetter.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Solvane::States {

void LocalVariableSetter::SetVariableValue(int val) const {
    Velin::VelinManager::States()->LocalState().SetVariable(m_variableIndex, val);
}

}  // namespace Fennic::Solvane::States
