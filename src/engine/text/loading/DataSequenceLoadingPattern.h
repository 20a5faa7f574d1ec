// Authored data that defines which loading screen each node of the storyline shows:
//
//     { "_defaultPattern": { "IndexScreen": 0, "IndexPattern": 0 },
//       "_params": [ { "SequenceIndex": 1201, "Pattern": { "IndexScreen": 0, "IndexPattern": 1 } } ] }
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <map>
#include <optional>
#include <vector>

namespace Fennic::Velin::Velface {

struct ParamLoadingScreenPattern {
    HOST_TYPE(ParamLoadingScreenPattern, void, HOST_FIELD(IndexScreen), HOST_FIELD(IndexPattern))

public:
    int IndexScreen = 0;   // index of the presentation in the manager's list
    int IndexPattern = 0;  // index of the variant of that presentation
};

class DataSequenceLoadingPattern final : public Host::Object {
    HOST_TYPE(DataSequenceLoadingPattern, Host::Object, HOST_FIELD(_outGamePattern), HOST_FIELD(_defaultPattern),
              HOST_FIELD(_params))

public:
    struct Param {
        HOST_TYPE(Param, void, HOST_FIELD(SequenceIndex), HOST_FIELD(IsOverride), HOST_FIELD(Pattern))

    public:
        int SequenceIndex = -1;
        bool IsOverride = true;  // if false, the row is ignored
        ParamLoadingScreenPattern Pattern;
    };

    /// A pattern for screens outside the game. The manager does not use it by itself.
    const ParamLoadingScreenPattern& OutGamePattern() const { return _outGamePattern; }
    const ParamLoadingScreenPattern& DefaultPattern() const { return _defaultPattern; }
    const std::vector<Param>& Params() const { return _params; }

    /// The rows by their sequence index. Built at first use.
    const std::map<int, Param>& DictParams();

    /// Rebuilds `DictParams`. Throws `DuplicateKeyException` if an index is listed twice; the first of its rows is then
    /// used.
    void MakeDictionary();

    /// Returns the pattern for a sequence index, or the default pattern if it has no row.
    const ParamLoadingScreenPattern& GetParameterOrDefault(int sequenceIndex);

private:
    ParamLoadingScreenPattern _outGamePattern;
    ParamLoadingScreenPattern _defaultPattern;
    std::vector<Param> _params;
    std::optional<std::map<int, Param>> _dictParams;
};

}  // namespace Fennic::Velin::Velface
