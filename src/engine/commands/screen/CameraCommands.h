// Commands that set up the player's cameras: the clear colour, the clip planes, and the layers that are drawn.
//
//     { "$type": "CommandObjectDisplayMode", "DisplayMode": 5 },          // behind a blink, the interface alone
//     ...
//     { "$type": "CommandObjectDisplayModeEnd", "IsFadeOption": true }    // behind another one, the scene again
//
// The end of a node takes back the clip planes and the display mode. The next background sets the clear colour anew.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamFadeColor.h"

namespace Fennic::Velin {

/// Sets the colour that shows where nothing is drawn.
class CommandChangeClearColor final : public BaseCommand {
    HOST_TYPE(CommandChangeClearColor, BaseCommand, HOST_FIELD(TargetColor))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ChangeClearColor; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Host::Color TargetColor;
};

/// Sets both clip planes. Content has to give both: one that it leaves out is 0.
class CommandCameraPlanes final : public BaseCommand {
    HOST_TYPE(CommandCameraPlanes, BaseCommand, HOST_FIELD(ClipNear), HOST_FIELD(ClipFar), HOST_FIELD(IsSetToDefault))

public:
    /// Values to offer an author. Playing does not read them.
    static constexpr float _DEFAULT_NEAR = 0.01f;
    static constexpr float _DEFAULT_FAR = 200000;

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CameraPlanes; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    float ClipNear = 0;  // in metres
    float ClipFar = 0;
    bool IsSetToDefault = false;  // restores the platform's planes instead
};

/// The base of the two commands that can hide a change of the drawn layers behind a blink.
class BaseCommandDisplayMode : public BaseCommand {
    HOST_TYPE(BaseCommandDisplayMode, BaseCommand, HOST_FIELD(IsFadeOption), HOST_FIELD(FadeColor),
              HOST_FIELD(FadeDuration))

public:
    int CommandVersion() const final { return 0; }

    bool IsFadeOption = false;  // the start blinks when this is false, the end when it is true
    ParamFadeColor FadeColor;
    ParamDuration FadeDuration;  // the length of each half of the blink

protected:
    /// Runs `change` exactly once, also when the blink is skipped or cancelled.
    Host::Task<> ChangeAsync(bool isBehindFade, std::function<void()> change, Host::CancellationToken token) const;
};

/// Chooses which layers the eyes draw, in place of the sequence's earlier choice. A higher mode of another owner wins.
class CommandObjectDisplayMode final : public BaseCommandDisplayMode {
    HOST_TYPE(CommandObjectDisplayMode, BaseCommandDisplayMode, HOST_FIELD(DisplayMode))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ObjectDisplayMode; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int DisplayMode = 0;  // the number of a `VRDefine::LayerMode`
};

/// Takes back the layers that `CommandObjectDisplayMode` has chosen.
class CommandObjectDisplayModeEnd final : public BaseCommandDisplayMode {
    HOST_TYPE(CommandObjectDisplayModeEnd, BaseCommandDisplayMode)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ObjectDisplayModeEnd; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
