/*
 * Carries a selection from opening to answer by means of the controller's mode. Opening clears the
 * old answer, takes the focus and announces the command; completing drops the focus, records the
 * answer and announces it. Focus alone marks an open selection, so completing without it does
 * nothing.
 */
#include "engine/player/interaction/BaseInteractionSelectionController.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Velin {

void BaseInteractionSelectionController::OnVelinStart() {
    BaseInteractionController::OnVelinStart();
    VelinManager::Busy()->ProcessBusyForget(LoadSelectionSetAsync(), BusyPriorityType::MinorRoutine, this);
}

void BaseInteractionSelectionController::OnVelinClose() {
    BaseInteractionController::OnVelinClose();
    m_subjectStarted.Complete();
    m_subjectCompleted.Complete();
}

void BaseInteractionSelectionController::OpenSelection(const BaseCommandSelection& command) {
    SetLastInteractedIndex(-1);
    ChangeMode(InteractionProcessMode::Focused);
    m_subjectStarted.Publish(&command);
}

void BaseInteractionSelectionController::RequestSelectionComplete(int result) {
    if (!IsInFocus()) {
        return;
    }
    ChangeMode(InteractionProcessMode::Disabled);
    if (result >= 0) {
        SetLastInteractedIndex(ConvertSelectedIndex(result));
        // The save file gets the raw result, while the sequence branches on the converted one.
        VelinManager::States()->SetFileSelectionResult(m_selectionSetIndex, result);
    }
    m_subjectCompleted.Publish(LastInteractedIndex());
}

void BaseInteractionSelectionController::RequestSelectionInHardSkip() {
    // Set even when nothing is open, so the sequence still reads 0 after a skip.
    SetLastInteractedIndex(_INDEX_SKIP);
    if (IsInFocus()) {
        RequestSelectionComplete(_INDEX_SKIP);
    }
}

}  // namespace Fennic::Velin
