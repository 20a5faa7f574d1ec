// Commands that offer entities to the player: as answers of a general interaction, or as things to examine.
//
//     { "$type": "CommandEntityInteraction", "TargetEntities": [ { "Type": "PropScene", "PrimaryIndex": 3 } ],
//       "InteractionParameter": { "Index": 1, "ColliderType": "Laser" } }
//
// They register a trigger that the entity's `EntityAddonInteractable` lists, and end at once; an interaction command
// then waits for the player. Things to examine are registered right before that command, for their popups go back to
// the pools in the first frame in which nothing is being examined.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/player/examine/ParamEntityInteractionExamine.h"

namespace Fennic::Velin {

/// Lets editors see and change what such a command registers.
template <class TParam>
class ICommandEntityInteraction {
public:
    virtual ~ICommandEntityInteraction() = default;
    virtual int& InterfaceEntityTriggerIndex() = 0;
    virtual bool& InterfaceIsResetTrigger() = 0;
    virtual TParam& InterfaceInteractionParameter() = 0;
};

template <class TParam>
class BaseInteractionControllerOf;

template <class TParam>
class BaseCommandEntityInteractionOf : public BaseCommandEntity, public ICommandEntityInteraction<TParam> {
    HOST_TYPE(BaseCommandEntityInteractionOf, BaseCommandEntity, HOST_FIELD(EntityTriggerIndex),
              HOST_FIELD(IsResetTrigger), HOST_FIELD(InteractionParameter))

public:
    int CommandVersion() const override { return 0; }

    /// Fails at the first entity that lacks the addon or the trigger.
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int& InterfaceEntityTriggerIndex() override { return EntityTriggerIndex; }
    bool& InterfaceIsResetTrigger() override { return IsResetTrigger; }
    TParam& InterfaceInteractionParameter() override { return InteractionParameter; }

    int EntityTriggerIndex = 0;   // the trigger's place in the addon's list
    bool IsResetTrigger = false;  // takes the trigger back instead of registering it
    TParam InteractionParameter;

private:
    virtual BaseInteractionControllerOf<TParam>& Controller() const = 0;
};

extern template class BaseCommandEntityInteractionOf<ParamEntityInteractionGeneral>;
extern template class BaseCommandEntityInteractionOf<ParamEntityInteractionExamine>;

class CommandEntityInteraction final : public BaseCommandEntityInteractionOf<ParamEntityInteractionGeneral> {
    HOST_TYPE(CommandEntityInteraction, BaseCommandEntityInteractionOf<ParamEntityInteractionGeneral>)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityInteraction; }

private:
    BaseInteractionControllerOf<ParamEntityInteractionGeneral>& Controller() const override;
};

class CommandEntityExamine final : public BaseCommandEntityInteractionOf<ParamEntityInteractionExamine> {
    HOST_TYPE(CommandEntityExamine, BaseCommandEntityInteractionOf<ParamEntityInteractionExamine>)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityExamine; }

private:
    BaseInteractionControllerOf<ParamEntityInteractionExamine>& Controller() const override;
};

}  // namespace Fennic::Velin
