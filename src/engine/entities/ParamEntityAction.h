// One entry of an entity's list of custom actions.
#pragma once

#include "host/objects/types/Type.h"

#include <fmt/format.h>

#include <string>

namespace Fennic::Velin {

struct ParamEntityAction {
    HOST_TYPE(ParamEntityAction, void, HOST_FIELD(ActionIndex), HOST_FIELD(ActionName))

    /// Returns a text such as "EntityActionRing (2)".
    std::string ToText() const { return fmt::format("EntityAction{} ({})", ActionName, ActionIndex); }

    int ActionIndex = 0;
    std::string ActionName{};
};

}  // namespace Fennic::Velin
