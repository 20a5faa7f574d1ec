// A place in a sequence to which others can jump by its name.
#pragma once

#include "engine/commands/flow/BaseCommandLogic.h"

namespace Fennic::Velin {

class CommandLogicLabel final : public BaseCommandLogic {
    HOST_TYPE(CommandLogicLabel, BaseCommandLogic, HOST_FIELD(LabelName))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicLabel; }
    int CommandVersion() const override { return 0; }

    std::string LabelName;  // the first of several with one name counts
};

}  // namespace Fennic::Velin
