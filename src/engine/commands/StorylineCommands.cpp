/*
 * Moves the story on from within a sequence, by starting a storyline or ending the current one.
 * Both commands first ask IsAllowedHere whether the story is at the expected sequence, and then
 * act through the storyline controller.
 */
#include "engine/commands/StorylineCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"

#include <fmt/format.h>

namespace Fennic::Velin {

// This template body is visible only in this source file. A derived command elsewhere that calls
// it would fail to link without an explicit instantiation.
template <class TBase>
bool BaseStorylineCommand<TBase>::IsAllowedHere(const SequenceProcessor& processor) const {
    const int current = VelinManager::States()->CurrentSequenceIndex();
    if (!IsVerifyCurrentSequenceIndex || current == ExpectedSequenceIndex) {
        return true;
    }
    switch (UnexpectedSequenceMode) {
        case UnexpectedSequenceModeType::Refuse:
            return false;
        case UnexpectedSequenceModeType::DoAnyway:
            return true;
        case UnexpectedSequenceModeType::Error:
            throw Host::InvalidOperationException(
                fmt::format("{} - StorylineExit: Unexpected sequence index (expected: {}, got {})", processor.Name(),
                            ExpectedSequenceIndex, current));
    }
    // Reached when the mode is a number outside the enumeration.
    throw Host::InvalidOperationException(fmt::format("{} - StorylineExit: Invalid UnexpectedSequenceMode ({})",
                                                      processor.Name(), static_cast<int>(UnexpectedSequenceMode)));
}

// ---- Starting ----

Host::Task<> CommandStorylineStart::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    if (!IsAllowedHere(processor)) {
        return {};
    }
    // Resolved before the storyline is touched, so a bad index throws without leaving a half-made
    // change.
    const int target = FindTarget(processor);
    StorylineController& storyline = *VelinManager::Storyline();
    // The mark has to be set before the start call below. This mode also skips StopAll, so other
    // sequences keep running.
    if (NoEventCompatibilityMode) {
        storyline.MarkedAsCompatibilityCancellation(processor.SourceContext());
    }
    if (IsStackPlay) {
        storyline.StartStackedStoryline(target);
    } else {
        storyline.StartStoryline(target);
    }
    if (!NoEventCompatibilityMode) {
        VelinManager::Sequence()->StopAll();
    }
    return {};
}

// With UseNextList the index is a position in the node's NextTarget. If that holds 12 and 30,
// index 1 gives sequence 30, while 2 or -1 throws.
int CommandStorylineStart::FindTarget(const SequenceProcessor& processor) const {
    if (!UseNextList) {
        return TargetSequenceIndex;
    }
    const auto node = processor.ReaderStoryData();
    if (!node) {
        throw Host::InvalidOperationException(
            fmt::format("{}: The sequence belongs to no node of the story, so no sequence is next.", processor.Name()));
    }
    if (TargetSequenceIndex < 0 || TargetSequenceIndex >= std::ssize(node->NextTarget)) {
        throw Host::ArgumentOutOfRangeException("TargetSequenceIndex", TargetSequenceIndex);
    }
    return node->NextTarget[TargetSequenceIndex];
}

void CommandStorylineStart::InternalOnVersionChanged(int oldVersion) {
    if (oldVersion == 0) {
        NoEventCompatibilityMode = true;
    }
}

// ---- Ending ----

Host::Task<> CommandLogicStorylineExit::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    // Comes before the check, so the sequence receives its return value even where the storyline
    // is not ended.
    if (IsWriteReturnValue) {
        processor.SetReturnValue(TargetReturnValue);
    }
    if (IsAllowedHere(processor)) {
        VelinManager::Storyline()->EndCurrentStoryline(IsWriteReturnValue ? TargetReturnValue : 0);
    }
    return {};
}

// Does not repeat the check, which is why the sequence ends even after a refusal.
void CommandLogicStorylineExit::ProcessLogic(SequenceProcessor& processor) {
    processor.ForcePointerToEnd();
}

}  // namespace Fennic::Velin
