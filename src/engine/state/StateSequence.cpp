#include "engine/state/StateSequence.h"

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
    if (count != 0 || ExamineCounts.contains(id)) {
        ExamineCounts[id] = count;
    }
}

void StateSequence::AddExamineCount(int id, int count) {
    SetExamineCount(id, GetExamineCount(id) + count);
}

int StateSequence::GetTotalExamined() const {
    int total = 0;
    for (const auto& [id, count] : ExamineCounts) {
        total += count;
    }
    return total;
}

}  // namespace Fennic::Velin
