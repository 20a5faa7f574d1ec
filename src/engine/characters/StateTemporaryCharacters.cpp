#include "engine/characters/StateTemporaryCharacters.h"

#include "engine/core/sequences/SequenceProcessor.h"

namespace Fennic::Velin {

bool StateTemporaryCharacters::TryGetParam(int index, Param& param) const {
    const auto found = m_dictCharacterStates.find(index);
    const bool isFound = found != m_dictCharacterStates.end();
    param = isFound ? found->second : Param();
    return isFound;
}

int StateTemporaryCharacters::GetOverrideNameIndex(int index) const {
    Param param;
    TryGetParam(index, param);
    return param.IndexOverrideName;
}

void StateTemporaryCharacters::SetOverrideVoicePivot(int index, const ParamEntityTarget& target,
                                                     const SequenceProcessor* processor) {
    Param& param = GetOrAddParam(index);
    param.TargetOverrideVoicePivot = target;
    param.TargetOverrideVoicePivotProcessor =
        processor ? std::static_pointer_cast<const SequenceProcessor>(Host::PinOf(*processor)) : nullptr;
}

void StateTemporaryCharacters::UnsetOverrideVoicePivot(int index) {
    if (const auto found = m_dictCharacterStates.find(index); found != m_dictCharacterStates.end()) {
        found->second.TargetOverrideVoicePivot.reset();
        found->second.TargetOverrideVoicePivotProcessor.reset();
    }
}

bool StateTemporaryCharacters::TryGetOverrideVoicePivot(int index, ParamEntityTarget& target,
                                                        Processor& processor) const {
    Param param;
    TryGetParam(index, param);
    target = param.TargetOverrideVoicePivot.value_or(ParamEntityTarget::InvalidTarget);
    processor = param.TargetOverrideVoicePivotProcessor;
    return param.TargetOverrideVoicePivot.has_value();
}

}  // namespace Fennic::Velin
