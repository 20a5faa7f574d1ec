// One parameter of an animator, and the value that a command gives it.
#pragma once

#include "host/objects/types/Type.h"

#include <string>

namespace Fennic::Velin {

struct ParamAnimator {
    HOST_TYPE(ParamAnimator, void, HOST_FIELD(Type), HOST_FIELD(Name), HOST_FIELD(ValueInt), HOST_FIELD(ValueFloat),
              HOST_FIELD(ValueBool))

    HOST_INNER_ENUM(ParamType, Bool, Int, Float, Trigger)

    ParamType Type = ParamType::Bool;  // decides which value is used; a trigger needs none
    std::string Name{};
    int ValueInt = 0;
    float ValueFloat = 0;
    bool ValueBool = false;
};

}  // namespace Fennic::Velin
