// Frees the player during a sequence, which otherwise holds him still, or holds him more firmly:
//
//     { "$type": "CommandChangeLocomotionMode", "m_serializeVersion": 1, "IsReserve": true, "MovilityMode": "Movable" }
//     { "$type": "CommandChangeLocomotionMode", "m_serializeVersion": 1 }        // takes that back
//
// The reservation belongs to the processor that plays the command. It outlasts the run, and ends when a command of the
// same processor takes it back, at the title, or with the processor. Without its version a command counts as old data,
// which by default means `AllDisable`.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

class CommandChangeLocomotionMode final : public BaseCommand {
    HOST_TYPE(CommandChangeLocomotionMode, BaseCommand, HOST_FIELD(ModeReserveType), HOST_FIELD(IsReserve),
              HOST_FIELD(MovilityMode))

public:
    HOST_INNER_ENUM(MovilityModeType,
                    Movable,     // he moves, unless the system forbids it
                    NoMove,      // he stands, unless another command frees him
                    AllDisable)  // he stands, whatever anybody else wants

    int CommandVersion() const override { return 1; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int ModeReserveType = 0;  // obsolete: the level of the locomotion controller that version 0 stored
    bool IsReserve = false;   // when false, the command takes the processor's reservation back
    MovilityModeType MovilityMode = MovilityModeType::Movable;

private:
    void InternalOnVersionChanged(int oldVersion) override;
};

}  // namespace Fennic::Velin
