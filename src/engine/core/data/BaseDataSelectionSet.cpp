/*
 * Supplies the fallbacks for two virtual list getters: a derived kind that overrides neither still
 * compiles, and calling one throws.
 */
#include "engine/core/data/BaseDataSelectionSet.h"

#include "host/base/Errors.h"

namespace Fennic::Velin {

std::vector<int> BaseParamSelectionSet::CreteTextIDList() const {
    throw Host::NotImplementedException("This kind of choices has no texts.");
}

std::vector<std::shared_ptr<BaseParamSelectionSet>> BaseDataSelectionSet::Params() const {
    throw Host::NotImplementedException("This kind of table has no choices.");
}

}  // namespace Fennic::Velin
