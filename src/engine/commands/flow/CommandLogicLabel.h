// Marks a place in a sequence. Jump commands refer to it by its name.
#pragma once

#include "engine/commands/flow/BaseCommandLogic.h"

namespace Fennic::Velin {

class CommandLogicLabel final : public BaseCommandLogic {
    HOST_TYPE(CommandLogicLabel, BaseCommandLogic, HOST_FIELD(LabelName))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicLabel; }
    int CommandVersion() const override { return 0; }

    std::string LabelName;  // if several labels share a name, jumps go to the first
};

}  // namespace Fennic::Velin
