// Commands for the memory dive and the extended dream. Without the dive's manager or the dream system they do nothing:
//
//     { "$type": "CommandMemoryDiveStart", "DiveType": "Zez" }
//     { "$type": "CommandMemoryDiveEffect", "MemoryDiveState": "MemoryDivePlaying" }
//     { "$type": "CommandChangeExtendedDream" }
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "game/exploration/dive/MemoryDiveManager.h"

namespace Fennic::Velin {

/// Plays one of the two dive transitions, and waits for its end even when the sequence is cancelled.
class CommandMemoryDiveStart final : public BaseCommand {
    HOST_TYPE(CommandMemoryDiveStart, BaseCommand, HOST_FIELD(DiveType), HOST_FIELD(MuteSound))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Solvane::MemoryDive::MemoryDiveType DiveType = Solvane::MemoryDive::MemoryDiveType::Zez;
    bool MuteSound = false;
};

/// Requests a state of the dive. Of several requests in one frame, only the last has an effect.
class CommandMemoryDiveEffect final : public BaseCommand {
    HOST_TYPE(CommandMemoryDiveEffect, BaseCommand, HOST_FIELD(MemoryDiveState))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Solvane::MemoryDive::MemoryDiveState MemoryDiveState = Solvane::MemoryDive::MemoryDiveState::NoMemoryDive;
};

/// Hides the particles of things that hold a memory, or allows them again.
class CommandMemoryDiveEffectSuppress final : public BaseCommand {
    HOST_TYPE(CommandMemoryDiveEffectSuppress, BaseCommand, HOST_FIELD(IsSuppressed))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsSuppressed = false;
};

/// Swaps the current area for its dream twin, or back, and waits for the transition. It ignores the dream's lock.
class CommandChangeExtendedDream final : public BaseCommand {
    HOST_TYPE(CommandChangeExtendedDream, BaseCommand)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
