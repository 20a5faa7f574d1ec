// Commands that hand the scene to the player until he has clicked or examined something. Each opens a block that plays
// the story's answer, and needs a block end:
//
//     { "$type": "CommandEntityInteraction", ... },                   // one for each thing on offer
//     { "$type": "CommandInteractionTimeout", "TimeoutSecond": 10, "TimeoutIndex": 9 },
//     { "$type": "CommandInteractionGeneral", "IsLoop": true },
//       ...                                                           // branches on the value `Interaction`
//     { "$type": "CommandLogicEndBlock" }
//
// The block plays only for things that were registered with `IsProcessInternalSequenceOnInteract`; a click on any other
// ends the interaction. So do a Break, a jump out of the block, the end of the run, and a hard skip.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "host/objects/Ref.h"

namespace Fennic::Velin {

class BaseInteractionTriggerController;

class BaseCommandInteractionLoop : public BaseCommand, public ICommandLoopIndenter {
    HOST_TYPE(BaseCommandInteractionLoop, BaseCommand)

public:
    int CommandVersion() const override { return 0; }

    /// Focuses the controller, and waits for the player, also in fast-forward.
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool CheckIndent(SequenceProcessor& processor) final;
    bool IsCheckInfinity() const final { return false; }
    bool CheckLoopOnDeindent(SequenceProcessor& processor) final;
    bool OnBreak(SequenceProcessor& processor) final;

private:
    /// The controller that runs the interaction. Empty once the engine has closed.
    virtual Host::Ref<BaseInteractionTriggerController> Controller() const = 0;

    /// Whether the player is asked again after the block.
    virtual bool Repeats() const = 0;

    bool EndIfHardSkip() const;
};

/// Waits for a click on one of the things that `CommandEntityInteraction` has registered.
class CommandInteractionGeneral final : public BaseCommandInteractionLoop {
    HOST_TYPE(CommandInteractionGeneral, BaseCommandInteractionLoop, HOST_FIELD(IsLoop))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InteractionGeneral; }

    bool IsLoop = false;  // the interaction opens again after its block

private:
    Host::Ref<BaseInteractionTriggerController> Controller() const override;
    bool Repeats() const override { return IsLoop; }
};

/// Lets the player examine the things that `CommandEntityExamine` has registered, until his examine power is spent.
class CommandInteractionExamine final : public BaseCommandInteractionLoop {
    HOST_TYPE(CommandInteractionExamine, BaseCommandInteractionLoop, HOST_FIELD(ExamineLimitCount),
              HOST_FIELD(ExamineStyleIndex))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InteractionExamine; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int ExamineLimitCount = 0;  // his examine power; below 1 there is no limit
    int ExamineStyleIndex = 0;  // the style of the popups

private:
    Host::Ref<BaseInteractionTriggerController> Controller() const override;
    bool Repeats() const override { return true; }
};

/// Ends the general interaction that follows directly when the player takes too long. The time also runs while the
/// block plays, but not in menus; when it is up during the block, the interaction ends as soon as it opens again.
class CommandInteractionTimeout final : public BaseCommand {
    HOST_TYPE(CommandInteractionTimeout, BaseCommand, HOST_FIELD(TimeoutSecond), HOST_FIELD(TimeoutIndex))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InteractionTimeout; }
    int CommandVersion() const override { return 0; }

    /// Starts the timer, and ends at once.
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    float TimeoutSecond = 0;  // seconds of scaled game time
    int TimeoutIndex = 0;     // the interaction's answer when the time is up
};

}  // namespace Fennic::Velin
