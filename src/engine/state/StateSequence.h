// What one sequence of the story remembers in a save file.
#pragma once

#include "engine/state/StateValues.h"

#include <map>
#include <memory>
#include <set>
#include <tuple>
#include <vector>

namespace Fennic::Velin {

struct StateSequence {
    /// The ids of the examine points that have a count, even if it is 0.
    std::vector<int> GetSavedExamineIndexes() const;

    /// Returns how often a point was examined; 0 if it never was.
    int GetExamineCount(int id) const;
    bool GetIsExaminedOnce(int id) const { return GetExamineCount(id) > 0; }

    /// A point without a count stays without one if it is set to 0. Sums are limited to the range of `int`.
    void SetExamineCount(int id, int count);
    void AddExamineCount(int id, int count);

    int GetTotalExamined() const;
    void ClearExamines() { ExamineCounts.clear(); }

    int LastResult = -1;      // of its last complete run; -1 if there was none
    int LastCalledFrom = -1;  // the sequence that led to it; -1 for none
    std::shared_ptr<StateValues> Values = std::make_shared<StateValues>();
    std::set<int> InteractedIndexes;  // kept in save files, but not used
    std::map<int, int> ExamineCounts;

    static constexpr auto PackedFields =
        std::tuple(&StateSequence::LastResult, &StateSequence::LastCalledFrom, &StateSequence::Values,
                   &StateSequence::InteractedIndexes, &StateSequence::ExamineCounts);
};

}  // namespace Fennic::Velin
