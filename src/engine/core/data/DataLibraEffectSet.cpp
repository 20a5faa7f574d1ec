/*
 * Builds the index from `Params` on first use; rows added afterwards are not indexed.
 */
#include "engine/core/data/DataLibraEffectSet.h"

namespace Fennic::Velin {

const RowDictionary<ParamLibraEffectSet>& DataLibraEffectSet::DictParams() {
    if (!_dictParams) {
        _dictParams.emplace(Params, &ParamLibraEffectSet::Index);
    }
    return *_dictParams;
}

}  // namespace Fennic::Velin
