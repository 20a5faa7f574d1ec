// Records that name the place of a number or a flag of the story. Commands, conditions and components have them as
// fields, and never access the story's state directly:
//
//     const int price = m_price.GetValue(&processor);             // ParamVelinValueTarget: whatever can be read
//     const bool isNew = m_coins.SetValue(&processor, price);     // ParamVelinValueWriteTarget: can be written, too
//
// Content gives a source by its name, or by its number, which differs between the two records. This is
// switch 2 of the player's file:
//
//     "m_isOpen": { "StateType": "Switch", "SourceType": "StateFile", "Index": 2 }
//
// A flag counts as 1 or 0, and any other number turns it on. The processor is that of the sequence that needs the
// value, and may be null outside of a sequence.
//
// The operations of both records never fail: a value that cannot be read is 0, and an impossible write changes nothing.
// `VelinValueReaders.h` and `VelinValueWriters.h` have the same operations, but throw when they fail.
#pragma once

#include "engine/core/VelinDefine.h"
#include "host/objects/types/Type.h"
#include "host/streams/Stream.h"

#include <string>
#include <string_view>

namespace Fennic::Velin {

class SequenceProcessor;

/// Where a value comes from. Each source has kinds of its own, for switches and for variables.
HOST_ENUM(ValueSourceType, Value, Random, Processor, StateGlobal, StateFile, StateSequence, Config, System, Storyline,
          StateLocal, StateEvt)

/// Where a value can be written.
HOST_ENUM(ValueSetterType, StateGlobal, StateFile, Processor, ReturnValue, StateLocal, StateEvt)

class ParamVelinValueTarget {
    HOST_TYPE(ParamVelinValueTarget, void, HOST_FIELD(StateType), HOST_FIELD(SourceType),
              HOST_FIELD(SourceTypeSecondary), HOST_FIELD(Index), HOST_FIELD(IndexSecondary))

public:
    ParamVelinValueTarget() = default;
    ParamVelinValueTarget(StateParameterType stateType, int sourceType, int sourceTypeSecondary, int index,
                          int indexSecondary);

    /// `stateType` and `sourceType` are names, in upper or lower case, or numbers. Any other text leaves the default.
    ParamVelinValueTarget(std::string_view stateType, std::string_view sourceType, int sourceTypeSecondary, int index,
                          int indexSecondary);

    static ParamVelinValueTarget FromConstantInt(int value);
    void SetAsConstantInt(int value);
    bool IsConstant() const { return SourceType == ValueSourceType::Value; }

    int GetValue(SequenceProcessor* processor) const;

    /// For debug texts: "G-Val[5]".
    std::string GetLabel() const;
    std::string GetSourceTypeString() const;

    StateParameterType StateType = StateParameterType::Variable;
    ValueSourceType SourceType = ValueSourceType::Value;
    int SourceTypeSecondary = 0;  // the kind within the source
    int Index = 0;                // the number of the switch or variable, the constant, or the highest random number
    int IndexSecondary = 0;       // the sequence, if it is not the current one, or the lowest random number
};

class ParamVelinValueWriteTarget {
    HOST_TYPE(ParamVelinValueWriteTarget, void, HOST_FIELD(StateType), HOST_FIELD(SourceType), HOST_FIELD(Index))

public:
    int GetValue(SequenceProcessor* processor) const;

    /// Sets the value, and returns whether that changed it.
    bool SetValue(SequenceProcessor* processor, int value) const;

    /// Emits each change of the value after the subscription. Never emits if the value cannot be observed.
    Host::Observable<int> ValueChangedObservable(SequenceProcessor* processor) const;

    std::string GetLabel() const;

    StateParameterType StateType = StateParameterType::Variable;
    ValueSetterType SourceType = ValueSetterType::StateGlobal;
    int Index = 0;
};

}  // namespace Fennic::Velin
