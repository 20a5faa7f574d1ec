// What sequences have changed about characters for a while: whose name they show, and where their voice plays.
//
//     VelinManager::Objects()->Characters()->States().SetOverrideName(2, 4);      // 2 shows the name of 4
//
// The storyline clears all of it between two nodes.
#pragma once

#include "engine/entities/ParamEntityTarget.h"

#include <map>
#include <memory>
#include <optional>

namespace Fennic::Velin {

class SequenceProcessor;

class StateTemporaryCharacters {
public:
    using Processor = std::shared_ptr<const SequenceProcessor>;

    struct Param {
        int IndexOverrideName = -1;  // the character whose name is shown; -1 for its own
        std::optional<ParamEntityTarget> TargetOverrideVoicePivot;
        Processor TargetOverrideVoicePivotProcessor;  // resolves the target, also after its sequence has ended
    };

    /// False for a character of which nothing was ever changed.
    bool TryGetParam(int index, Param& param) const;
    Param& GetOrAddParam(int index) { return m_dictCharacterStates[index]; }

    /// -1 while the character shows its own name.
    int GetOverrideNameIndex(int index) const;
    void SetOverrideName(int index, int target) { GetOrAddParam(index).IndexOverrideName = target; }

    /// `processor` is the one that runs the command, and may be null.
    void SetOverrideVoicePivot(int index, const ParamEntityTarget& target, const SequenceProcessor* processor);
    void UnsetOverrideVoicePivot(int index);

    /// False, with an invalid target and no processor, while the character's voice plays at its usual place.
    bool TryGetOverrideVoicePivot(int index, ParamEntityTarget& target, Processor& processor) const;

    void Reset() { m_dictCharacterStates.clear(); }
    void Dispose() { Reset(); }

private:
    std::map<int, Param> m_dictCharacterStates;
};

}  // namespace Fennic::Velin
