// Commands that prepare things for an interaction: what a prop is told, what it answers, and which things draw the
// player's eye. All of them end at once. CommandEntityInteraction.h has the commands that offer things for a click.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"

#include <string>

namespace Fennic::Velin {

/// Hands a text to props, which each kind of prop reads in its own way. Other entities are passed over.
class CommandEntityInteractionParameter final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityInteractionParameter, BaseCommandEntity, HOST_FIELD(ArgumentString))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InteractionParameter; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string ArgumentString;
};

/// Chooses the answer that a successful interaction with each entity gives, until that entity is reset. Fails at the
/// first entity without an `EntityAddonInteractionResultIndex`.
class CommandSetInteractionResultIndex final : public BaseCommandEntity {
    HOST_TYPE(CommandSetInteractionResultIndex, BaseCommandEntity, HOST_FIELD(ResultIndex))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int ResultIndex = 0;
};

/// Lets the interactable objects with one global indicate id show their indication, or none of them.
class CommandPropGlobalIndicate final : public BaseCommand {
    HOST_TYPE(CommandPropGlobalIndicate, BaseCommand, HOST_FIELD(IsEnable), HOST_FIELD(Id))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsEnable = false;
    int Id = 0;  // counts only with `IsEnable`
};

}  // namespace Fennic::Velin
