/*
 * Keeps one record per character index, holding a name override and a voice pivot that are
 * independent of each other. Setters create the record on demand, while the getters and the unset
 * function only search for it. A missing record reads as no change.
 */
#include "engine/characters/StateTemporaryCharacters.h"

#include "engine/core/sequences/SequenceProcessor.h"

namespace Fennic::Velin {

std::optional<StateTemporaryCharacters::Param> StateTemporaryCharacters::TryGetParam(int index) const {
    const auto found = m_dictCharacterStates.find(index);
    return found == m_dictCharacterStates.end() ? std::nullopt : std::optional(found->second);
}

int StateTemporaryCharacters::GetOverrideNameIndex(int index) const {
    // Without a record, a default `Param` supplies the -1.
    return TryGetParam(index).value_or(Param()).IndexOverrideName;
}

void StateTemporaryCharacters::SetOverrideVoicePivot(int index, const ParamEntityTarget& target,
                                                     const SequenceProcessor* processor) {
    Param& param = GetOrAddParam(index);
    param.TargetOverrideVoicePivot = target;
    // Shares ownership of the processor, so it lives at least as long as this record refers to it.
    param.TargetOverrideVoicePivotProcessor =
        processor ? std::static_pointer_cast<const SequenceProcessor>(Host::PinOf(*processor)) : nullptr;
}

void StateTemporaryCharacters::UnsetOverrideVoicePivot(int index) {
    // Searches instead of using `GetOrAddParam`, so no empty record appears. A name override in
    // the record stays.
    if (const auto found = m_dictCharacterStates.find(index); found != m_dictCharacterStates.end()) {
        found->second.TargetOverrideVoicePivot.reset();
        found->second.TargetOverrideVoicePivotProcessor.reset();
    }
}

std::optional<StateTemporaryCharacters::VoicePivot> StateTemporaryCharacters::TryGetOverrideVoicePivot(
    int index) const {
    const auto param = TryGetParam(index);
    // A record may exist only for its name override, so the pivot needs its own check.
    if (!param || !param->TargetOverrideVoicePivot) {
        return std::nullopt;
    }
    return VoicePivot{*param->TargetOverrideVoicePivot, param->TargetOverrideVoicePivotProcessor};
}

}  // namespace Fennic::Velin
