// Commands for the system around the story: the menu, the headset, the lasers, the hands, and the return to the title.
// All but the last end at once.
//
//     {"$type": "CommandLaserLayerMode", "IsReserveLayer": true, "LayerMode": "IgnoreObject"},
//     {"$type": "CommandForcedUngrab"}
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "platform/VRDefine.h"

namespace Fennic::Velin {

/// Sets whether the player may open the system menu. That holds until the next such command, also in later nodes, or
/// until he leaves the game.
class CommandOutGameMenuOpenable final : public BaseCommand {
    HOST_TYPE(CommandOutGameMenuOpenable, BaseCommand, HOST_FIELD(IsOpenable))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsOpenable = false;
};

/// Sets the performance level of the headset's graphics processor, until it is changed again.
class CommandSetHardwareLevel final : public BaseCommand {
    HOST_TYPE(CommandSetHardwareLevel, BaseCommand, HOST_FIELD(CpuLevel), HOST_FIELD(GpuLevel))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::SetHardwareLevel; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int CpuLevel = 0;  // has no effect: the engine chooses that level at its start
    int GpuLevel = 0;
};

/// Limits what the lasers hit. All these commands share one reservation, which also ends when the storyline resets its
/// temporary changes. The highest mode that anybody has reserved counts.
class CommandLaserLayerMode final : public BaseCommand {
    HOST_TYPE(CommandLaserLayerMode, BaseCommand, HOST_FIELD(IsReserveLayer), HOST_FIELD(LayerMode))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LaserLayerMode; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsReserveLayer = false;  // false ends the reservation
    Platform::VRDefine::LaserLayerMode LayerMode = Platform::VRDefine::LaserLayerMode::Normal;
};

/// Makes both hands let go of what they touch and hold, and logs each. Sockets keep what they hold. An
/// `EntityAddonPickup` is not held by an interactor, and stays in the hand until its `SetUngrab` is called.
class CommandForcedUngrab final : public BaseCommand {
    HOST_TYPE(CommandForcedUngrab, BaseCommand)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

/// Writes the auto-save unless that is locked, and starts the return to the title, which stops all sequences. A save
/// that fails also fails the command, and the game goes on.
class CommandForceReturnTitle final : public BaseCommand {
    HOST_TYPE(CommandForceReturnTitle, BaseCommand)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
