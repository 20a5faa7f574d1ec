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
    /// The points that have a count, also when it is 0.
    std::vector<int> GetSavedExamineIndexes() const;

    /// 0 for a point that was never examined.
    int GetExamineCount(int id) const;
    bool GetIsExaminedOnce(int id) const { return GetExamineCount(id) > 0; }

    /// A point that has no count yet gets none by 0. Sums stop at the limits of an `int`.
    void SetExamineCount(int id, int count);
    void AddExamineCount(int id, int count);

    int GetTotalExamined() const;
    void ClearExamines() { ExamineCounts.clear(); }

    int LastResult = -1;      // of its last whole run; -1 when there was none
    int LastCalledFrom = -1;  // the sequence that led to it; -1 for none
    std::shared_ptr<StateValues> Values = std::make_shared<StateValues>();
    std::set<int> InteractedIndexes;  // kept as it is; nobody asks for it
    std::map<int, int> ExamineCounts;

    static constexpr auto PackedFields =
        std::tuple(&StateSequence::LastResult, &StateSequence::LastCalledFrom, &StateSequence::Values,
                   &StateSequence::InteractedIndexes, &StateSequence::ExamineCounts);
};

}  // namespace Fennic::Velin
