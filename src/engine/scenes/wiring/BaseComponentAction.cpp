/*
 * Puts a condition test in front of an action. `DoAction` tests without a sequence processor, and
 * drops the call silently if the conditions fail.
 */
#include "engine/scenes/wiring/BaseComponentAction.h"

namespace Fennic::Velin {

void BaseComponentAction::DoAction() {
    if (CheckCondition(nullptr)) {
        ForceAction();
    }
}

void BaseComponentAction::DoAction(int value) {
    if (CheckCondition(nullptr)) {
        ForceAction(value);
    }
}

bool BaseComponentAction::CheckCondition(SequenceProcessor* processor) const {
    return m_conditionsToAction.CalculateConditions(processor);
}

}  // namespace Fennic::Velin
