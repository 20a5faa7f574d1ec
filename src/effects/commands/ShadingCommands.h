// Commands that change the look of the whole scene. Each does nothing when the scene lacks the component it controls:
//
//     { "$type": "CommandMonochrome", "IsOn": true, "Color": "#FFF0D8" }
//     { "$type": "CommandChangeCausticsParams", "Mode": "Warning", "AdvSkyColorChange": true, "IsWait": true }
#pragma once

#include "effects/shading/Caustics.h"
#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/entities/ParamEntityEasing.h"
#include "host/animation/clips/Curve.h"
#include "host/base/Color.h"

#include <optional>
#include <string>

namespace Fennic::Velin {

/// Switches the monochrome filter on or off. It stays on beyond the sequence and the scene, until the player leaves the
/// game.
class CommandMonochrome final : public BaseCommand {
    HOST_TYPE(CommandMonochrome, BaseCommand, HOST_FIELD(Priority), HOST_FIELD(IsOn), HOST_FIELD(Color),
              HOST_FIELD(Intensity))

public:
    /// The mode of the command's request to the `MonochromeController`.
    HOST_INNER_ENUM(Priorities, Reproduction)

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Priorities Priority = Priorities::Reproduction;
    bool IsOn = false;
    Host::Color Color{1, 1, 1};  // the tint of the drained picture
    float Intensity = 1;         // from 0 (all colours) to 1
};

/// Starts a tween of one global shader value, and ends at once. Only a later tween of the same value and the end of the
/// game stop it. The latter also takes the value back. The command ignores its targets.
class CommandChangeShaderGlobalParam final : public BaseCommandEntity {
    HOST_TYPE(CommandChangeShaderGlobalParam, BaseCommandEntity, HOST_FIELD(PresetParam), HOST_FIELD(ParamDesc),
              HOST_FIELD(EaseParameter), HOST_FIELD(StartFloat), HOST_FIELD(TargetFloat), HOST_FIELD(StartInt),
              HOST_FIELD(TargetInt))

public:
    /// `Manual` drives the value that `ParamDesc` names. `Sepia` drives the monochrome filter's strength, and only
    /// that: apply a `MonochromeGlobalParameter` first, or the picture turns black.
    HOST_INNER_ENUM(Preset, Manual, Sepia)

    HOST_INNER_ENUM(DataType, Int, Float)

    struct ShaderParamDesc {
        HOST_TYPE(ShaderParamDesc, void, HOST_FIELD(Type), HOST_FIELD(PropertyName))

        DataType Type = DataType::Int;
        std::string PropertyName;
    };

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ChangeShaderGlobalParam; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Preset PresetParam = Preset::Manual;
    ShaderParamDesc ParamDesc;
    ParamEntityEasing EaseParameter{Host::Ease::Unset, 1};

    // The start and the end of the tween. The value's type decides which pair is used.
    float StartFloat = 0;
    float TargetFloat = 0;
    int StartInt = 0;
    int TargetInt = 0;

private:
    void InternalOnSequenceLoadedEntity(SequenceReader& reader) override;

    DataType m_type = DataType::Int;
    std::optional<int> m_propertyID;  // absent for a preset without a name
};

/// Cross-fades the water light to a danger level, and in a dream scene also its fog, sky and bubbles. When cancelled or
/// replaced by a later change, it stops where it is. The command does not write file variable 80001, from which the
/// next scene takes its level.
class CommandChangeCausticsParams final : public BaseCommand {
    HOST_TYPE(CommandChangeCausticsParams, BaseCommand, HOST_FIELD(Mode), HOST_FIELD(Curve), HOST_FIELD(IsWait),
              HOST_FIELD(AdvBubbleColorChange), HOST_FIELD(AdvSkyColorChange))

public:
    using Modes = Caustics::Level;

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Modes Mode = Modes::Normal;

    /// The progress from 0 to 1 over seconds. The change lasts as many seconds as the curve has keys, whatever their
    /// times, and then jumps to its end.
    Host::Curve Curve = Host::Curve::Straight(0, 0, 1, 1);

    bool IsWait = false;
    bool AdvBubbleColorChange = false;
    bool AdvSkyColorChange = false;
};

/// Switches the distance fade of the enabled `ReproductionHologramParam` on or off, and moves its radius.
class CommandReproductionHologramParam final : public BaseCommand {
    HOST_TYPE(CommandReproductionHologramParam, BaseCommand, HOST_FIELD(IsDistanceFadeMode), HOST_FIELD(EndRadius),
              HOST_FIELD(StartRadius), HOST_FIELD(Duration), HOST_FIELD(IsWait))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsDistanceFadeMode = false;  // when false, the other fields are ignored
    float EndRadius = 0;              // in metres
    float StartRadius = 0;
    float Duration = 0;  // in seconds; at 0 the end radius is shown at once
    bool IsWait = false;
};

}  // namespace Fennic::Velin
