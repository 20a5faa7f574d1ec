/*
 * Finds the effect of an answer by a linear search for its three ids. Every comparison of keys
 * ends in the static IsSame.
 */
#include "engine/investigation/DataReplay.h"

namespace Fennic::Velin {

bool DataReplayRow::IsSame(const DataReplayRow& other) const {
    return DataReplay::IsSame(*this, other.TrialId, other.Id, other.DependentId);
}

// All ids are strings, so swapped arguments would compile: the trial comes first.
bool DataReplay::IsSame(const ReplayParam& param, Key trialId, Key id, Key dependentId) {
    return param.TrialId == trialId && param.Id == id && param.DependentId == dependentId;
}

bool DataReplay::TryGetParam(Key trialId, Key id, Key dependentId, Row& replayParam) const {
    const auto found =
        std::ranges::find_if(Data, [&](const Row& row) { return IsSame(*row, trialId, id, dependentId); });
    replayParam = found == Data.end() ? nullptr : *found;
    return replayParam != nullptr;
}

}  // namespace Fennic::Velin
