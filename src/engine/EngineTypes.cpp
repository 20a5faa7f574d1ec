#include "engine/EngineTypes.h"

#include "engine/commands/CommandTypes.h"
#include "engine/core/CoreTypes.h"
#include "engine/rendering/RenderingTypes.h"
#include "engine/state/StateTypes.h"

namespace Fennic::Velin {

void RegisterEngineTypes(Host::TypeRegistry& types) {
    RegisterCoreTypes(types);
    RegisterStateTypes(types);
    RegisterRenderingTypes(types);
    RegisterCommandTypes(types);
}

}  // namespace Fennic::Velin
