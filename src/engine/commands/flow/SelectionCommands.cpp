/*
 * Goes on to the next command while the selection set has a valid selection; otherwise it takes
 * destination 0, or goes on with a warning when that has no name.
 */
#include "engine/commands/flow/SelectionCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "engine/player/interaction/VelinInteractionController.h"

namespace Fennic::Velin {

void CommandJumpEmptySelection::ProcessLogic(SequenceProcessor& processor) {
    if (VelinManager::Interaction()->Selection()->HasValidSelection(SelectionSetIndex)) {
        processor.IncrementPointerLogic(*this);
    } else {
        JumpOrGoOn(processor, 0);
    }
}

}  // namespace Fennic::Velin
