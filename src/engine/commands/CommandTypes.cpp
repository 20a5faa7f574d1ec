#include "engine/commands/CommandTypes.h"

#include "engine/commands/CommandLogicLabel.h"
#include "host/objects/TypeRegistry.h"

namespace Fennic::Velin {

void RegisterCommandTypes(Host::TypeRegistry& types) {
    types.Add<CommandLogicLabel>();
}

}  // namespace Fennic::Velin
