#include "engine/core/CoreTypes.h"

#include "engine/core/BaseDataGameStates.h"
#include "engine/core/DataCharacters.h"
#include "host/objects/TypeRegistry.h"

namespace Fennic::Velin {

void RegisterCoreTypes(Host::TypeRegistry& types) {
    types.Add<DataCharacters, DataGameSwitches, DataGameVariables>();
}

}  // namespace Fennic::Velin
