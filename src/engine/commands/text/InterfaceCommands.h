// Commands that change how lines are shown. None of them takes time, and none is played in hard skip.
//
//     { "$type": "CommandInterfaceTracking", "IsYawAngleFixed": true, "IsPitchAngleFixed": true },
//     { "$type": "CommandText", "ParamIndex": 110104 },               // he can look away from this line
//     { "$type": "CommandInterfaceTracking" }
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/entities/ParamEntityTarget.h"

namespace Fennic::Velin {

/// Chooses the body skin of the lines that follow, until the node ends. A line that stands keeps its own.
class CommandInterfaceText final : public BaseCommand {
    HOST_TYPE(CommandInterfaceText, BaseCommand, HOST_FIELD(TargetSkinIndex))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int TargetSkinIndex = 0;
};

/// Says whether the lines that follow show their voice waves. This holds until the end of the game.
class CommandInterfaceTextWaveEnable final : public BaseCommand {
    HOST_TYPE(CommandInterfaceTextWaveEnable, BaseCommand, HOST_FIELD(IsEnableWave))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InterfaceTextWaveEnable; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsEnableWave = false;
};

/// Holds the interface at fixed angles instead of letting it follow the head, until the node ends.
class CommandInterfaceTracking final : public BaseCommand {
    HOST_TYPE(CommandInterfaceTracking, BaseCommand, HOST_FIELD(IsYawAngleFixed), HOST_FIELD(IsPitchAngleFixed),
              HOST_FIELD(YawAngleOnFix), HOST_FIELD(PitchAngleOnFix), HOST_FIELD(HeadOnFix))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::InterfaceTracking; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsYawAngleFixed = false;
    bool IsPitchAngleFixed = false;
    float YawAngleOnFix = 0;    // degrees to the right of the player's forward
    float PitchAngleOnFix = 0;  // degrees below the horizon

    /// A head that the text shall leave free. It replaces `PitchAngleOnFix` by a pitch that suits the place where the
    /// head is when the command runs.
    ParamEntityTarget HeadOnFix = ParamEntityTarget::NoneTarget;
};

}  // namespace Fennic::Velin
