/*
 * Merges the partial story tables into one and looks up nodes by their sequence index, leaving
 * both jobs to helpers that other mergeable tables can share.
 */
#include "engine/state/DataStoryline.h"

#include "engine/core/data/MergeableDataHelper.h"

namespace Fennic::Velin {

Host::Ref<DataStoryline> DataStoryline::CreateMergedDataStoryline(
    const std::vector<Host::Ref<DataStoryline>>& dataList) {
    return MergeableDataHelper::CreateMergedData(dataList, "Internal Merged DataStoryline");
}

// Compares `SequenceIndex`, the same number that `MergeIndex` returns.
std::shared_ptr<ParamStoryline> DataStoryline::Find(int id) const {
    return FindFirstRow(Params, &ParamStoryline::SequenceIndex, id);
}

std::string DataStoryline::ToString() const {
    return fmt::format("DataStoryline ({} sequences)", Params.size());
}

}  // namespace Fennic::Velin
