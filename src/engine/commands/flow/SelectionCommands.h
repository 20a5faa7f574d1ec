// The commands of a choice. A conversation that lasts for as long as there is something to ask reads:
//
//     { "$type": "CommandLogicLabel", "LabelName": "Ask" },
//     { "$type": "CommandJumpEmptySelection", "SelectionSetIndex": 7, "MemberJumpDestinations": ["Leave"] },
//     { "$type": "CommandInteractionSelection", "SelectionSetIndex": 7, "IsUseJump": true, "TargetJumpLabels": [...] },
#pragma once

#include "engine/commands/flow/BaseCommandSelection.h"

#include <optional>
#include <string_view>

namespace Fennic::Velin {

/// Offers a selection set; see `BaseCommandSelection`.
class CommandInteractionSelection final : public BaseCommandSelection {
    HOST_TYPE(CommandInteractionSelection, BaseCommandSelection)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InteractionSelection; }
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }
};

/// Jumps to its first destination when a selection set has nothing left to offer.
class CommandJumpEmptySelection final : public BaseCommandJump {
    HOST_TYPE(CommandJumpEmptySelection, BaseCommandJump, HOST_FIELD(SelectionSetIndex))

public:
    /// "End the conversation".
    static constexpr std::string_view DEFAULT_LABEL = "会話をやめる";

    CommandJumpEmptySelection() : BaseCommandJump(std::string(DEFAULT_LABEL)) {}

    void ProcessLogic(SequenceProcessor& processor) override;

    int SelectionSetIndex = 0;
};

// ---- Deprecated markers. Older content still holds them, and they do nothing ----

class CommandSelectionInteractStart final : public BaseCommand {
    HOST_TYPE(CommandSelectionInteractStart, BaseCommand)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::SelectionInteractStart; }
    int CommandVersion() const override { return 0; }
    bool IsDeprecated() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) override { return {}; }

    /// Always absent, as the marker does not jump.
    std::optional<ParamSequencePointer> PointerToJump() const { return std::nullopt; }
};

class CommandSelectionInteractEnd final : public BaseCommand {
    HOST_TYPE(CommandSelectionInteractEnd, BaseCommand)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::SelectionInteractEnd; }
    int CommandVersion() const override { return 0; }
    bool IsDeprecated() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) override { return {}; }
};

}  // namespace Fennic::Velin
