// One command closes a thin fog around the player, and the same command opens it again:
//
//     { "$type": "CommandScreenFog", "IsFogStart": true, "Duration": 1, "TargetDistance": 8, "IsDither": true },
//     ...
//     { "$type": "CommandScreenFog", "Duration": 1, "IsDither": true }
//
// `Duration` and `TargetDistance` are 0 when content leaves them out. The end of a node lifts the fog, too.
#pragma once

#include "engine/commands/BaseCommandPlaceholder.h"
#include "engine/commands/screen/CommandProcessorFog.h"

namespace Fennic::Velin {

class CommandScreenFog final : public BaseCommand, public ICommandProcessorFog {
    HOST_TYPE(CommandScreenFog, BaseCommand, HOST_FIELD(IsFogStart), HOST_FIELD(IsWaitUntilFogEnd),
              HOST_FIELD(IsWaitDither), HOST_FIELD(IsForce2DVoice), HOST_FIELD(IsDither), HOST_FIELD(Duration),
              HOST_FIELD(TargetDistance), HOST_FIELD(TargetColor))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ScreenFog; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool FogIsFogStart() const override { return IsFogStart; }
    void SetFogIsFogStart(bool isStart) override { IsFogStart = isStart; }
    float FogDuration() const override { return Duration; }
    void SetFogDuration(float seconds) override { Duration = seconds; }
    bool FogIsWaitUntilFogEnd() const override { return IsWaitUntilFogEnd; }
    void SetFogIsWaitUntilFogEnd(bool isWait) override { IsWaitUntilFogEnd = isWait; }
    float FogTargetDistance() const override { return TargetDistance; }
    void SetFogTargetDistance(float distance) override { TargetDistance = distance; }
    Host::Color FogTargetColor() const override { return TargetColor; }
    void SetFogTargetColor(const Host::Color& color) override { TargetColor = color; }
    bool FogIsDither() const override { return IsDither; }
    void SetFogIsDither(bool isDither) override { IsDither = isDither; }
    bool FogIsWaitDither() const override { return IsWaitDither; }
    void SetFogIsWaitDither(bool isWait) override { IsWaitDither = isWait; }
    bool FogForce2DVoice() const override { return IsForce2DVoice; }
    void SetFogForce2DVoice(bool isFlat) override { IsForce2DVoice = isFlat; }

    // `ICommandProcessorFog` explains these.
    bool IsFogStart = false;
    bool IsWaitUntilFogEnd = true;
    bool IsWaitDither = false;
    bool IsForce2DVoice = true;
    bool IsDither = false;
    float Duration = 0;
    float TargetDistance = 0;
    Host::Color TargetColor{0, 0, 0};

private:
    void InternalInitializeParameters(int initializeMode) override;
};

/// Retired: a `CommandScreenFog` without `IsFogStart` ends the fog.
class CommandScreenFogEnd final : public BaseCommandPlaceholder<BaseCommand, PlaceholderFailure::Version> {
    HOST_TYPE(CommandScreenFogEnd, BaseCommandPlaceholder)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ScreenFogEnd; }
};

}  // namespace Fennic::Velin
