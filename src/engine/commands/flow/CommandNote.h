// An author's comment on a line of its own. It does nothing.
//
//     { "$type": "CommandNote", "m_stringNote": "From here on the player can walk." }
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

class CommandNote final : public BaseCommand {
    HOST_TYPE(CommandNote, BaseCommand, HOST_FIELD(EmitToConsole))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::Note; }
    int CommandVersion() const override { return 0; }
    bool IsOnlyDebug() const override { return true; }
    bool ProcessInHardSkip() const override { return true; }

    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) override { return {}; }

    bool EmitToConsole = true;  // read only by editors
};

}  // namespace Fennic::Velin
