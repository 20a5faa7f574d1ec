/*
 * Counts how often each examine point of a sequence was used, in a map from id to count that the
 * methods share.
 */
#include "engine/state/StateSequence.h"

#include "host/base/ClampToInt.h"

#include <algorithm>
#include <cstdint>

namespace Fennic::Velin {

std::vector<int> StateSequence::GetSavedExamineIndexes() const {
    std::vector<int> indexes;
    for (const auto& [id, count] : ExamineCounts) {
        indexes.push_back(id);
    }
    return indexes;
}

int StateSequence::GetExamineCount(int id) const {
    const auto found = ExamineCounts.find(id);
    return found == ExamineCounts.end() ? 0 : found->second;
}

void StateSequence::SetExamineCount(int id, int count) {
    // For an unknown id, a count of 0 adds no entry, but a known id keeps its entry with 0.
    if (count != 0 || ExamineCounts.contains(id)) {
        ExamineCounts[id] = count;
    }
}

void StateSequence::AddExamineCount(int id, int count) {
    // The sum is made in 64 bits, so 2147483647 plus 1 is limited, not overflowed.
    SetExamineCount(id, Host::ClampToInt(std::int64_t{GetExamineCount(id)} + count));
}

int StateSequence::GetTotalExamined() const {
    std::int64_t total = 0;
    for (const auto& [id, count] : ExamineCounts) {
        total += count;
    }
    return Host::ClampToInt(total);
}

}  // namespace Fennic::Velin
