// Commands that set a mode for a theme song, or for a scene that would spoil the story. The sequence has to end the
// mode itself:
//
//     {"$type": "CommandThemeSongPauseSystem", "IsReserve": true},
//     ...
//     {"$type": "CommandThemeSongPauseSystem", "IsReserve": false}
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// Tells the platform whether what follows would spoil the story. All these commands share one reservation, so one
/// "off" undoes any number of "on". A return to the title lifts it too.
class CommandSpoilerMode final : public BaseCommand {
    HOST_TYPE(CommandSpoilerMode, BaseCommand, HOST_FIELD(IsOverride), HOST_FIELD(TargetFlag))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::SpoilerMode; }
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsOverride = true;  // when false, the command fails with `NotImplementedException`
    bool TargetFlag = true;  // whether spoiler mode is on afterwards
};

/// Stops the player's grip, laser and walking, or lets them work again. His hands stay in sight: `CommandAvatarActive`
/// hides them.
class CommandThemeSongPauseSystem final : public BaseCommand {
    HOST_TYPE(CommandThemeSongPauseSystem, BaseCommand, HOST_FIELD(IsReserve))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsReserve = false;  // true pauses, false resumes
};

}  // namespace Fennic::Velin
