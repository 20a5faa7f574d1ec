// Commands that hold a sequence until something happens:
//
//     { "$type": "CommandWaitTime", "Duration": { "Preset": "Custom", "Custom": 2.5 } },
//     { "$type": "CommandWaitInput", "m_serializeVersion": 1, "ButtonToWait": "Grab" }
//
// Fast-forward and `SequenceController::RequestForceCancelWait` end each of them without an error, except the wait for
// a menu. A hard skip passes over all of them.
#pragma once

#include "engine/core/hub/InputStatusContainer.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamEntityTarget.h"

#include <string>

namespace Fennic::Velin {

/// Waits for a span of scaled game time. 0 seconds take one frame.
class CommandWaitTime final : public BaseCommand {
    HOST_TYPE(CommandWaitTime, BaseCommand, HOST_FIELD(Duration))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WaitTime; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamDuration Duration;
};

/// Waits for a number of frames, but at least for one.
class CommandWaitFrame final : public BaseCommand {
    HOST_TYPE(CommandWaitFrame, BaseCommand, HOST_FIELD(FrameCount))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WaitFrame; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int FrameCount = 0;
};

/// Waits until somebody calls `SequenceController::RequestAwakeWait`, or the engine closes.
class CommandWaitAwake final : public BaseCommand {
    HOST_TYPE(CommandWaitAwake, BaseCommand, HOST_FIELD(EmitToConsole), HOST_FIELD(ClearTextOnAwake))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WaitAwake; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool EmitToConsole = false;    // read only by editors
    bool ClearTextOnAwake = true;  // this sequence's text windows close when the wait ends
};

/// Waits until the player presses one of two buttons. Presses do not count while a menu covers the game.
class CommandWaitInput final : public BaseCommand {
    HOST_TYPE(CommandWaitInput, BaseCommand, HOST_FIELD(EmitToConsole), HOST_FIELD(ClearTextOnAwake),
              HOST_FIELD(TargetHand), HOST_FIELD(ButtonToWait), HOST_FIELD(TargetHandTwo), HOST_FIELD(ButtonToWaitTwo),
              HOST_FIELD(InputAutoMode), HOST_FIELD(TimeWaitOnAutoMode))

public:
    /// With `Timer` the wait also ends once auto-forward has been on for `TimeWaitOnAutoMode` without a break.
    HOST_INNER_ENUM(InputAutoModeType, Ignore, Timer)

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InputWait; }
    int CommandVersion() const override { return 1; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool EmitToConsole = false;     // read only by editors
    bool ClearTextOnAwake = false;  // this sequence's text windows close when the wait ends
    UInput::TargetHandType TargetHand = UInput::TargetHandType::Any;
    UInput::ButtonType ButtonToWait = UInput::ButtonType::Trigger;
    UInput::TargetHandType TargetHandTwo = UInput::TargetHandType::Any;
    UInput::ButtonType ButtonToWaitTwo = UInput::ButtonType::Decide;
    InputAutoModeType InputAutoMode = InputAutoModeType::Timer;
    float TimeWaitOnAutoMode = 0.5f;  // seconds; with 0 a `Timer` wait ends at once, also without auto-forward

private:
    Host::Task<> WaitForPressAsync(Host::CancellationToken token) const;
};

/// Waits for the next custom action of an entity. Fails when the entity is missing or has no `EntityAddonActions`.
class CommandWaitEntityAction final : public BaseCommand {
    HOST_TYPE(CommandWaitEntityAction, BaseCommand, HOST_FIELD(TargetEntity), HOST_FIELD(TargetActionIndex),
              HOST_FIELD(TargetActionName))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WaitEntity; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamEntityTarget TargetEntity{EntityTargetType::None};
    int TargetActionIndex = 0;  // used only while the name is empty
    std::string TargetActionName;

private:
    Host::Task<> WaitForActionAsync(const SequenceProcessor& processor, Host::CancellationToken token) const;
};

/// Waits until the game comes back into view after a menu. When none is open, it waits for the next one to close.
class CommandWaitMenuClose final : public BaseCommand {
    HOST_TYPE(CommandWaitMenuClose, BaseCommand)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WaitMenuClose; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
