// Commands that allow or forbid for a while what the player may do: save, skip, or let the text advance by itself.
//
//     {"$type": "CommandInterfaceSaveAllow", "IsOverride": true, "FlagToOverride": false},    // no saving from here
//     ...
//     {"$type": "CommandInterfaceSaveAllow"}                                                  // as the node says again
//
// All of them end at once.
#pragma once

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/sequences/SequenceController.h"

namespace Fennic::Velin {

/// Overrides one switch of the sequence controller until the same kind of command takes that back, or the storyline's
/// node ends. It is also played during a hard skip, so that the permissions stay right.
template <EnumTypeCommand Kind, void (SequenceController::*Set)(bool), void (SequenceController::*Unset)()>
class BaseCommandOverride : public BaseCommand {
    HOST_TYPE(BaseCommandOverride, BaseCommand, HOST_FIELD(IsOverride), HOST_FIELD(FlagToOverride))

public:
    EnumTypeCommand CommandType() const final { return Kind; }
    int CommandVersion() const final { return 0; }
    bool ProcessInHardSkip() const final { return true; }

    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) final {
        SequenceController& sequences = *VelinManager::Sequence();
        if (IsOverride) {
            (sequences.*Set)(FlagToOverride);
        } else {
            (sequences.*Unset)();
        }
        return {};
    }

    bool IsOverride = false;  // false returns the switch to the default of the running node
    bool FlagToOverride = false;
};

/// Whether the player may save.
class CommandInterfaceSaveAllow final
    : public BaseCommandOverride<EnumTypeCommand::InterfaceSaveAllow,
                                 &SequenceController::SetSequenceOverrideSaveAllowed,
                                 &SequenceController::UnsetSequenceOverrideSaveAllowed> {
    HOST_TYPE(CommandInterfaceSaveAllow, BaseCommandOverride)
};

/// Whether the player may fast-forward.
class CommandInterfaceFastforwardAllow final
    : public BaseCommandOverride<EnumTypeCommand::InterfaceFastforwardAllow,
                                 &SequenceController::SetSequenceOverrideFastforwardAllowed,
                                 &SequenceController::UnsetSequenceOverrideFastforwardAllowed> {
    HOST_TYPE(CommandInterfaceFastforwardAllow, BaseCommandOverride)
};

/// Whether the player may skip everything.
class CommandInterfaceHardSkipAllow final
    : public BaseCommandOverride<EnumTypeCommand::InterfaceHardSkipAllow,
                                 &SequenceController::SetSequenceOverrideHardSkipAllowed,
                                 &SequenceController::UnsetSequenceOverrideHardSkipAllowed> {
    HOST_TYPE(CommandInterfaceHardSkipAllow, BaseCommandOverride)
};

/// Whether lines may go on by themselves. Forbidding it returns the player to normal forwarding.
class CommandInterfaceAutoForwardAllow final
    : public BaseCommandOverride<EnumTypeCommand::InterfaceAutoForwardAllow,
                                 &SequenceController::SetSequenceOverrideAutoForwardAllowed,
                                 &SequenceController::UnsetSequenceOverrideAutoForwardAllowed> {
    HOST_TYPE(CommandInterfaceAutoForwardAllow, BaseCommandOverride)
};

/// Whether the game is saved when the running node ends.
class CommandInterfaceAutoSaveAfterSequence final
    : public BaseCommandOverride<EnumTypeCommand::InterfaceAutoSaveAfterSequence,
                                 &SequenceController::SetSequenceOverrideAutoSaveAfterSequence,
                                 &SequenceController::UnsetSequenceOverrideAutoSaveAfterSequence> {
    HOST_TYPE(CommandInterfaceAutoSaveAfterSequence, BaseCommandOverride)
};

/// Has no effect. `CommandOutGameMenuOpenable` locks the system menu.
class CommandInterfaceMenuAllow final : public BaseCommand {
    HOST_TYPE(CommandInterfaceMenuAllow, BaseCommand, HOST_FIELD(IsOverride))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InterfaceMenuAllow; }
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) override { return {}; }

    bool IsOverride = false;
};

}  // namespace Fennic::Velin
