// Says which loading screen each node of the storyline shows:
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
    int IndexScreen = 0;   // which of the manager's presentations is shown
    int IndexPattern = 0;  // which of its variants that one shows
};

class DataSequenceLoadingPattern final : public Host::Object {
    HOST_TYPE(DataSequenceLoadingPattern, Host::Object, HOST_FIELD(_outGamePattern), HOST_FIELD(_defaultPattern),
              HOST_FIELD(_params))

public:
    struct Param {
        HOST_TYPE(Param, void, HOST_FIELD(SequenceIndex), HOST_FIELD(IsOverride), HOST_FIELD(Pattern))

    public:
        int SequenceIndex = -1;
        bool IsOverride = true;  // false switches the row off
        ParamLoadingScreenPattern Pattern;
    };

    /// For screens outside the game. The manager never chooses it by itself.
    const ParamLoadingScreenPattern& OutGamePattern() const { return _outGamePattern; }
    const ParamLoadingScreenPattern& DefaultPattern() const { return _defaultPattern; }
    const std::vector<Param>& Params() const { return _params; }

    /// The rows by their sequence index, made at first use.
    const std::map<int, Param>& DictParams();

    /// Makes `DictParams` anew. Throws `DuplicateKeyException` for an index that is listed twice; the first of its rows
    /// counts from then on.
    void MakeDictionary();

    /// The pattern of the node's row, or the default one.
    const ParamLoadingScreenPattern& GetParameterOrDefault(int sequenceIndex);

private:
    ParamLoadingScreenPattern _outGamePattern;
    ParamLoadingScreenPattern _defaultPattern;
    std::vector<Param> _params;
    std::optional<std::map<int, Param>> _dictParams;
};

}  // namespace Fennic::Velin::Velface
