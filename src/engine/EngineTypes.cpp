#include "engine/EngineTypes.h"

#include "engine/commands/CommandTypes.h"
#include "engine/core/CoreTypes.h"
#include "engine/state/StateTypes.h"

namespace Fennic::Velin {

void RegisterEngineTypes(Host::TypeRegistry& types) {
    RegisterCoreTypes(types);
    RegisterStateTypes(types);
    RegisterCommandTypes(types);
}

}  // namespace Fennic::Velin
