// Commands that switch, place and play the plain objects of a scene. All but `CommandGameObjectSequence` end at once.
//
//     "m_objectReferences": ["#lamp", "#bell"],
//     "m_commands": [{"$type": "CommandGameObjectSetActive", "TargetIndexes": [0], "TargetFlag": false},
//                    {"$type": "CommandGameObjectSequence", "TargetIndexes": [1]}]
#pragma once

#include "engine/commands/scene/BaseCommandGameObject.h"
#include "engine/core/values/ParamVelinValueTarget.h"
#include "engine/entities/ParamCoodinate.h"
#include "engine/entities/ParamEntityTarget.h"

#include <string>

namespace Fennic::Velin {

/// Switches objects on or off.
class CommandGameObjectSetActive final : public BaseCommandGameObject {
    HOST_TYPE(CommandGameObjectSetActive, BaseCommandGameObject, HOST_FIELD(TargetFlag))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool TargetFlag = true;
};

/// Puts objects at a pose: in the world, in the space of their own parent (`Self`), or relative to another target.
class CommandGameObjectTransform final : public BaseCommandGameObject {
    HOST_TYPE(CommandGameObjectTransform, BaseCommandGameObject, HOST_FIELD(DestinationEntity),
              HOST_FIELD(DestinationCoodinate))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamEntityTarget DestinationEntity{EntityTargetType::World};
    ParamCoodinate DestinationCoodinate;
};

/// Sets an integer parameter of each object's `StateAnimator`. Ends at the first object that has none.
class CommandGameObjectAnimatorParameter final : public BaseCommandGameObject {
    HOST_TYPE(CommandGameObjectAnimatorParameter, BaseCommandGameObject, HOST_FIELD(ParameterName),
              HOST_FIELD(IntValue))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string ParameterName;
    int IntValue = 0;
};

/// Plays the sequence component of each object, one after the other. Each one's result is the next one's input value.
/// An object without such a component, and a component that plays already, answers -1.
class CommandGameObjectSequence final : public BaseCommandGameObject {
    HOST_TYPE(CommandGameObjectSequence, BaseCommandGameObject, HOST_FIELD(IsChangeInputValue), HOST_FIELD(InputOnPlay),
              HOST_FIELD(IsSetResultValueToState), HOST_FIELD(TargetToSet))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsChangeInputValue = false;  // otherwise the first component takes its own input value
    ParamVelinValueTarget InputOnPlay;
    bool IsSetResultValueToState = false;  // writes the last result; without any, the input value or else 0
    ParamVelinValueWriteTarget TargetToSet;
};

/// Switches the object of the `ReferencedComponent` with this key, in whichever scene it is. An unknown key does
/// nothing. It needs no object references, and so also works in a sequence of the storyline.
class CommandReferencedComponentSetActive final : public BaseCommand {
    HOST_TYPE(CommandReferencedComponentSetActive, BaseCommand, HOST_FIELD(Key), HOST_FIELD(IsActivate))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string Key;
    bool IsActivate = false;
};

}  // namespace Fennic::Velin
