// Tables that authors write in several parts, and that `MergeableDataHelper` makes into one.
#pragma once

#include "engine/core/RowDictionary.h"

#include <memory>
#include <vector>

namespace Fennic::Velin {

/// A row.
class IMergeableDataParam {
public:
    virtual ~IMergeableDataParam() = default;
    virtual int MergeIndex() const = 0;
};

/// A table, or a part of one.
template <class TParam>
class IMergeableData {
public:
    using MergeableParam = TParam;

    virtual ~IMergeableData() = default;
    virtual const std::vector<std::shared_ptr<TParam>>& MergeableList() const = 0;
    virtual void SetMergedDictionary(RowDictionary<TParam> dictionary) = 0;
};

}  // namespace Fennic::Velin
