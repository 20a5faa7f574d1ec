/*
 * Lets the player choose an answer and jumps to the label that belongs to it. Labels are resolved
 * when the sequence loads; `PlayAsync` then runs the selection and notes whether the player
 * answered, and `ProcessLogic` relies on that note and on the controller's last index, so it has
 * to come afterwards.
 */
#include "engine/commands/flow/BaseCommandSelection.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "engine/player/interaction/VelinInteractionController.h"

#include <algorithm>

namespace Fennic::Velin {

void BaseCommandSelection::InternalPasteParameters(const BaseCommand& source) {
    if (const auto* const selection = dynamic_cast<const BaseCommandSelection*>(&source)) {
        TargetJumpLabels = selection->TargetJumpLabels;
    }
}

void BaseCommandSelection::InternalOnSequenceLoaded(SequenceReader& reader) {
    _pointers = CommandProsessorJump::MakeJumpDestination(reader, *this);
}

Host::Task<> BaseCommandSelection::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    const auto selection = VelinManager::Interaction()->Selection();
    // Cleared on each play, or an answer from an earlier pass would still count.
    m_hasPlayerAnswered = false;
    if (VelinManager::Sequence()->IsHardSkip()) {
        selection->RequestSelectionInHardSkip();
        co_return;
    }
    // Subscribed before the selection starts, so that no answer is missed, and held until this
    // coroutine ends. A negative answer, or one during a hard skip, does not count as the
    // player's.
    const Host::Subscription listening = selection->SelectionCompletedAsObservable().Subscribe(
        [this](int answer) { m_hasPlayerAnswered = answer >= 0 && !VelinManager::Sequence()->IsHardSkip(); });
    selection->SetStyleIndex(SelectionStyleIndex);
    co_await selection->RequestSelectionStartAsync(*this);
    co_await selection->WaitForPlayerAsync(&processor, std::move(token));
}

void BaseCommandSelection::ProcessLogic(SequenceProcessor& processor) {
    if (!IsUseJump) {
        processor.IncrementPointerLogic(*this);
        return;
    }
    // Without an answer the index may be negative; -1 becomes 0, which selects the first
    // destination.
    const int answer = std::max(0, VelinManager::Interaction()->Selection()->LastInteractedIndex());
    // The jump is tried first. The fallback runs only if there was no jump and no answer by the
    // player, for example in a hard skip.
    if (!CommandProsessorJump::ProcessJump(processor, *this, answer) && !m_hasPlayerAnswered) {
        CommandProsessorJump::GoOnWithoutDestination(processor, answer);
    }
}

void BaseCommandSelection::ProcessLogicOnDisabled(SequenceProcessor& processor) {
    processor.IncrementPointerLogic(*this);
}

}  // namespace Fennic::Velin
