/*
 * Looks up the loading pattern of a storyline node in a map, which is built from the authored rows
 * at first use or by an explicit rebuild.
 */
#include "engine/text/loading/DataSequenceLoadingPattern.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

namespace Fennic::Velin::Velface {

const std::map<int, DataSequenceLoadingPattern::Param>& DataSequenceLoadingPattern::DictParams() {
    if (!_dictParams) {
        MakeDictionary();
    }
    return *_dictParams;
}

void DataSequenceLoadingPattern::MakeDictionary() {
    _dictParams.emplace();
    std::optional<int> repeated;
    for (const Param& row : _params) {
        if (!_dictParams->emplace(row.SequenceIndex, row).second) {
            repeated = row.SequenceIndex;
        }
    }
    // Thrown only after the loop, so the map is complete and later lookups still work. If several
    // indices repeat, the message names the last one found.
    if (repeated) {
        throw Host::DuplicateKeyException(fmt::format("The loading patterns list the sequence {} twice.", *repeated));
    }
}

const ParamLoadingScreenPattern& DataSequenceLoadingPattern::GetParameterOrDefault(int sequenceIndex) {
    const auto& rows = DictParams();
    const auto found = rows.find(sequenceIndex);
    return found != rows.end() && found->second.IsOverride ? found->second.Pattern : _defaultPattern;
}

}  // namespace Fennic::Velin::Velface
