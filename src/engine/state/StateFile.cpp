/*
 * Looks up the records of a saved game by id; only `GetSequenceState` adds one when it is missing.
 */
#include "engine/state/StateFile.h"

namespace Fennic::Velin {

int StateFile::GetSelectionResult(int id) const {
    const auto found = SelectionResults.find(id);
    // -1 keeps "nothing chosen" apart from a stored result of 0.
    return found == SelectionResults.end() ? -1 : found->second;
}

std::shared_ptr<StateSequence> StateFile::GetSequenceState(int sequenceIndex) {
    // `operator[]` inserts an empty pointer for an unknown index, which the test below then fills.
    auto& state = SequenceStates[sequenceIndex];
    if (!state) {
        state = std::make_shared<StateSequence>();
    }
    return state;
}

std::shared_ptr<StateSequence> StateFile::SetSequenceState(int sequenceIndex, std::shared_ptr<StateSequence> state) {
    return SequenceStates[sequenceIndex] = std::move(state);
}

std::shared_ptr<StateLocation> StateFile::GetLocation(int id) const {
    const auto found = SavedLocations.find(id);
    return found == SavedLocations.end() ? nullptr : found->second;
}

}  // namespace Fennic::Velin
