#include "engine/EngineTypes.h"

#include "engine/core/CoreTypes.h"
#include "engine/state/StateTypes.h"

namespace Fennic::Velin {

void RegisterEngineTypes(Host::TypeRegistry& types) {
    RegisterCoreTypes(types);
    RegisterStateTypes(types);
}

}  // namespace Fennic::Velin
