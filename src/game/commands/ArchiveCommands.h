// Commands that release papers of the archive, and show the archive to the player:
//
//     {"$type": "CommandArchiveReleaseConditionSetRead", "ArchiveReleaseConditionNumber": 110395},
//     {"$type": "CommandArchiveStateForceChange", "ArchiveIndex": 120190}
//
// A release saves the game at once, and waits for its notices. Without an archive the commands only log a warning.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// Marks a release condition as met.
class CommandArchiveReleaseConditionSetRead final : public BaseCommand {
    HOST_TYPE(CommandArchiveReleaseConditionSetRead, BaseCommand, HOST_FIELD(ArchiveReleaseConditionNumber))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int ArchiveReleaseConditionNumber = 1100;
};

/// Releases a paper regardless of its conditions. A paper that was already read becomes unread again.
class CommandArchiveStateForceChange final : public BaseCommand {
    HOST_TYPE(CommandArchiveStateForceChange, BaseCommand, HOST_FIELD(ArchiveIndex))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int ArchiveIndex = 1000;
};

/// Opens the info menu on the archive, and waits until the player has closed it. File switch 1099 must be on.
class CommandArchiveTutorial final : public BaseCommand {
    HOST_TYPE(CommandArchiveTutorial, BaseCommand)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
