// Temporary changes that sequences make to characters: whose name is shown for them, and where their voice plays.
//
//     VelinManager::Objects()->Characters()->States().SetOverrideName(2, 4);      // 2 shows the name of 4
//
// The storyline clears all changes between two nodes.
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
        Processor TargetOverrideVoicePivotProcessor;
    };

    struct VoicePivot {
        ParamEntityTarget target;
        Processor processor;  // resolves the target, even after its sequence has ended; may be null
    };

    /// Returns the changes of a character. Empty if it has none.
    std::optional<Param> TryGetParam(int index) const;
    Param& GetOrAddParam(int index) { return m_dictCharacterStates[index]; }

    /// Returns the character whose name is shown for `index`; -1 for its own name.
    int GetOverrideNameIndex(int index) const;
    void SetOverrideName(int index, int target) { GetOrAddParam(index).IndexOverrideName = target; }

    /// Lets the character's voice play at `target`. `processor` runs the calling command, and may be null.
    void SetOverrideVoicePivot(int index, const ParamEntityTarget& target, const SequenceProcessor* processor);
    void UnsetOverrideVoicePivot(int index);

    /// Returns where the character's voice plays. Empty for its own place.
    std::optional<VoicePivot> TryGetOverrideVoicePivot(int index) const;

    void Reset() { m_dictCharacterStates.clear(); }
    void Dispose() { Reset(); }

private:
    std::map<int, Param> m_dictCharacterStates;
};

}  // namespace Fennic::Velin
