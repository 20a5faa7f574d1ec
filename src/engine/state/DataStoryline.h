// The story as a graph: all its nodes, by the index of their sequence.
//
//     const auto storyline = DataStoryline::CreateMergedDataStoryline(parts);
//     const auto node = storyline->DictParams->Find(100);          // empty when the story has no such node
#pragma once

#include "engine/core/data/MergeableData.h"
#include "engine/state/ParamStoryline.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <string>
#include <vector>

namespace Fennic::Velin {

class DataStoryline : public MergeableData<ParamStoryline> {
    HOST_TYPE(DataStoryline, MergeableData<ParamStoryline>)

public:
    /// Merges all parts into one table. If several rows have the same index, the first one is kept.
    static Host::Ref<DataStoryline> CreateMergedDataStoryline(const std::vector<Host::Ref<DataStoryline>>& dataList);

    /// Returns the first row with this index; empty if there is none.
    std::shared_ptr<ParamStoryline> Find(int id) const;

    std::string ToString() const;
};

}  // namespace Fennic::Velin
