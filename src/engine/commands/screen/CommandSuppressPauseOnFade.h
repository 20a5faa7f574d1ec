// Lets the player keep his hands and go on walking during the fades that begin from now on, as a lasting tint needs:
//
//     { "$type": "CommandSuppressPauseOnFade", "IsSuppressed": true }
//
// That holds until the next such command or the end of the game. It is not saved.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

class CommandSuppressPauseOnFade final : public BaseCommand {
    HOST_TYPE(CommandSuppressPauseOnFade, BaseCommand, HOST_FIELD(IsSuppressed))

public:
    /// Whether a fade that begins now leaves the game unpaused.
    static bool Suppressed();

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsSuppressed = false;
};

}  // namespace Fennic::Velin
