// Merges the parts of a table into one:
//
//     const auto switches = MergeableDataHelper::CreateMergedData(parts);     // a Ref<DataGameSwitches>
//
// Rows keep the order of the parts and of their lists. If several rows have the same index, the first one is kept.
#pragma once

#include "engine/core/data/MergeableData.h"
#include "host/base/TypeText.h"
#include "host/content/Assets.h"

#include <string>

namespace Fennic::Velin::MergeableDataHelper {

template <class TData>
Host::Ref<TData> CreateMergedData(const std::vector<Host::Ref<TData>>& parts, const std::string& name) {
    RowDictionary<typename TData::Row::element_type> rows;
    for (const Host::Ref<TData>& part : parts) {
        for (const auto& row : part->Params) {
            if (row) {
                rows.TryAdd(row->MergeIndex(), row);
            }
        }
    }
    const auto merged = Host::Assets::Create<TData>(name);
    merged->SetMergedDictionary(std::move(rows));
    return merged;
}

/// Named after the type: "InternalDataCharacters".
template <class TData>
Host::Ref<TData> CreateMergedData(const std::vector<Host::Ref<TData>>& parts) {
    return CreateMergedData(parts, "Internal" + Host::ShortTypeText(typeid(TData)));
}

}  // namespace Fennic::Velin::MergeableDataHelper
