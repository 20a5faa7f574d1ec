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
    /// One table out of all parts. The first row of an index wins.
    static Host::Ref<DataStoryline> CreateMergedDataStoryline(const std::vector<Host::Ref<DataStoryline>>& dataList);

    /// The first row of the index; empty when there is none.
    std::shared_ptr<ParamStoryline> Find(int id) const;

    std::string ToString() const;
};

}  // namespace Fennic::Velin
