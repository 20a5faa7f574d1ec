// A table of content whose rows are found by their index. Authors may write it in several parts, which
// `MergeableDataHelper` merges into one:
//
//     class DataCharacters : public MergeableData<DataCharactersParam> { ... };
//
//     const auto row = characters->DictParams->Find(index);       // empty when there is none
#pragma once

#include "engine/core/data/RowDictionary.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace Fennic::Velin {

/// The interface of a table's rows.
class IMergeableDataParam {
public:
    virtual ~IMergeableDataParam() = default;
    virtual int MergeIndex() const = 0;
};

template <class TParam>
class MergeableData : public Host::Object {
    HOST_TYPE(MergeableData, Host::Object, HOST_FIELD(Params))

public:
    using Row = std::shared_ptr<TParam>;

    /// Sets the merged rows of all parts.
    void SetMergedDictionary(RowDictionary<TParam> dictionary) {
        Params = dictionary.Rows();
        DictParams = std::move(dictionary);
    }

    /// Indexes the rows of this table alone. If several rows have the same index, the last one is found.
    void MakeDictionary() { DictParams.emplace(Params, &TParam::MergeIndex); }

    std::vector<Row> Params;
    std::optional<RowDictionary<TParam>> DictParams;  // absent in a table that is only a part
};

}  // namespace Fennic::Velin
