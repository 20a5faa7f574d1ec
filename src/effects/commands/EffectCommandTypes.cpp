/*
 * Adds six effect command types to the registry it is given: four that change shading, then two
 * that act on flocks.
 */
#include "effects/commands/EffectCommandTypes.h"

#include "effects/commands/FlockCommands.h"
#include "effects/commands/ShadingCommands.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic {

void RegisterEffectCommandTypes(Host::TypeRegistry& types) {
    using namespace Velin;
    types.Add<CommandMonochrome, CommandChangeShaderGlobalParam, CommandChangeCausticsParams,
              CommandReproductionHologramParam>();
    types.Add<CommandOverrideBoidFishColor, CommandTownDreamBoidSelect>();
}

}  // namespace Fennic
