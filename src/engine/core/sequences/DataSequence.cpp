/*
 * Names sequences for logs and looks up their options and global props by index. Both lookups go
 * through `Find`, so an index outside the list gives a fallback and no error.
 */
#include "engine/core/sequences/DataSequence.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

// Returns null for a negative index or one past the end. The pointer leads into the list and holds
// only until the list changes.
template <class T>
const T* Find(const std::vector<T>& list, int index) {
    return index >= 0 && index < std::ssize(list) ? &list[index] : nullptr;
}

}  // namespace

std::string BaseDataSequence::SequenceName() const {
    return fmt::format("SqNo.{}", ScenarioTextIndex());
}

std::string BaseDataSequence::ToString() const {
    return fmt::format("DataSq {} ({} commands)", SequenceName(), m_commandList.size());
}

const ParamNextOptions& DataSequence::GetReturnOption(int returnValue) const {
    // With two entries, the results 0 and 1 have options of their own; 2 or -1 gets the default.
    const ParamNextOptions* const found = Find(NextIndexOptions, returnValue);
    return found ? *found : DefaultNextOptions;
}

std::optional<std::string> DataSequence::GetGlobalPropName(int index) const {
    const std::string* const found = Find(GlobalProps, index);
    return found ? std::optional(*found) : std::nullopt;
}

}  // namespace Fennic::Velin
