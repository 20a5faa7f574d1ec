// Commands that prepare entities for an interaction: they pass a prop its parameter, choose its result, and highlight
// what can be used. All of them end at once. CommandEntityInteraction.h has the commands that let the player click
// entities.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"

#include <string>

namespace Fennic::Velin {

/// Passes a text to props. Each kind of prop reads it in its own way. Other entities are ignored.
class CommandEntityInteractionParameter final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityInteractionParameter, BaseCommandEntity, HOST_FIELD(ArgumentString))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InteractionParameter; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string ArgumentString;
};

/// Sets the result that a successful interaction with each entity gives, until that entity is reset. Fails at the
/// first entity without an `EntityAddonInteractionResultIndex`.
class CommandSetInteractionResultIndex final : public BaseCommandEntity {
    HOST_TYPE(CommandSetInteractionResultIndex, BaseCommandEntity, HOST_FIELD(ResultIndex))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int ResultIndex = 0;
};

/// Makes all interactable objects with this global indicate id show their indication, in place of those with an earlier
/// id.
class CommandPropGlobalIndicate final : public BaseCommand {
    HOST_TYPE(CommandPropGlobalIndicate, BaseCommand, HOST_FIELD(IsEnable), HOST_FIELD(Id))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsEnable = false;
    int Id = 0;  // used only with `IsEnable`; without it, no id is indicated
};

}  // namespace Fennic::Velin
