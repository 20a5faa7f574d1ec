// Fades the whole screen to a colour. A node of the storyline begins in black, so its sequence starts with:
//
//     { "$type": "CommandScreenFade", "m_serializeVersion": 1, "FadeEndColor": { "Preset": "Transparent" } }
//
// Without the version the command counts as old data, and `IsBlink` overwrites `FadeMode`.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamFadeColor.h"

namespace Fennic::Velin {

class CommandScreenFade final : public BaseCommand {
    HOST_TYPE(CommandScreenFade, BaseCommand, HOST_FIELD(FadeEndColor), HOST_FIELD(FadeDuration),
              HOST_FIELD(IsOverrideStartColor), HOST_FIELD(FadeStartColor), HOST_FIELD(IsFadeWaitUntilEnd),
              HOST_FIELD(IsBlink), HOST_FIELD(FadeMode))

public:
    /// Which of the screen's fade stacks the command drives: both, the normal one, or the blink one.
    HOST_INNER_ENUM(FadeModeType, Everything, Normal, Blink)

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ScreenFade; }
    int CommandVersion() const override { return 1; }

    /// While the player skips, and when a skip begins, the end colour is there at once.
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamFadeColor FadeEndColor;
    ParamDuration FadeDuration;
    bool IsOverrideStartColor = false;  // the fade jumps to `FadeStartColor` first
    ParamFadeColor FadeStartColor;
    bool IsFadeWaitUntilEnd = true;               // when false, the sequence goes on while the fade runs
    bool IsBlink = true;                          // used only by commands of version 0, which have no mode
    FadeModeType FadeMode = FadeModeType::Blink;  // a fade to transparent always clears both stacks

private:
    void InternalOnVersionChanged(int oldVersion) override;
    void InternalOnAfterPreload(SequenceProcessor& processor) override;

    bool DrivesNormal() const { return FadeMode == FadeModeType::Everything || FadeMode == FadeModeType::Normal; }
    bool DrivesBlink() const { return FadeMode == FadeModeType::Everything || FadeMode == FadeModeType::Blink; }

    void ShowEndColor() const;
    Host::Task<> StartFade(const Host::CancellationToken& token) const;
};

}  // namespace Fennic::Velin
