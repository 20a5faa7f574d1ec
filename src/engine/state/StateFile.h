// One saved game: a slot file such as "File003.vln".
#pragma once

#include "engine/state/PlayTime.h"
#include "engine/state/StateSequence.h"
#include "engine/state/StateStoryline.h"
#include "engine/state/StateValues.h"

#include <map>
#include <memory>
#include <tuple>

namespace Fennic::Velin {

struct StateFile : PlayTime {
    /// Returns what the player has chosen; -1 if nothing was chosen yet.
    int GetSelectionResult(int id) const;
    int SetSelectionResult(int id, int value) { return SelectionResults[id] = value; }

    /// Returns the record of a sequence. If there is none, this creates an empty one, which is then saved, too.
    std::shared_ptr<StateSequence> GetSequenceState(int sequenceIndex);
    std::shared_ptr<StateSequence> SetSequenceState(int sequenceIndex, std::shared_ptr<StateSequence> state);
    void ClearAllSequenceState() { SequenceStates.clear(); }

    /// Returns the location stored under the id; empty if there is none.
    std::shared_ptr<StateLocation> GetLocation(int id) const;
    void SetLocation(int id, std::shared_ptr<StateLocation> location) { SavedLocations[id] = std::move(location); }

    int GameVersion = 0;
    Host::DateTime DateCreated;
    Host::DateTime DateLastSaved;
    int CurrentChapter = 0;
    int ThumbnailIndex = 0;
    std::shared_ptr<StateStoryline> Storyline = std::make_shared<StateStoryline>();
    std::shared_ptr<StateValues> Values = std::make_shared<StateValues>();
    std::map<int, int> SelectionResults;
    std::map<int, std::shared_ptr<StateSequence>> SequenceStates;
    std::shared_ptr<StateValues> Selections =
        std::make_shared<StateValues>();  // a switch for each choice that was read
    std::map<int, std::shared_ptr<StateLocation>> SavedLocations;

    static constexpr auto PackedFields = std::tuple(
        &StateFile::GameVersion, &StateFile::DateCreated, &StateFile::DateLastSaved, &StateFile::TimeDurationPlayed,
        &StateFile::CurrentChapter, &StateFile::ThumbnailIndex, &StateFile::Storyline, &StateFile::Values,
        &StateFile::SelectionResults, &StateFile::SequenceStates, &StateFile::Selections, &StateFile::SavedLocations);
};

}  // namespace Fennic::Velin
