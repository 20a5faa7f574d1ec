// The definition of one state variable of an entity.
#pragma once

#include "host/objects/types/Type.h"

#include <string>

namespace Fennic::Velin {

struct ParamEntityStateVariableInfo {
    HOST_TYPE(ParamEntityStateVariableInfo, void, HOST_FIELD(DisplayName), HOST_FIELD(DefaultValue),
              HOST_FIELD(IsSaveOnFile), HOST_FIELD(TargetSaveID))

    std::string DisplayName{};  // for authors
    int DefaultValue = 0;
    bool IsSaveOnFile = false;   // the value is meant for the save file
    std::string TargetSaveID{};  // its key there
};

}  // namespace Fennic::Velin
