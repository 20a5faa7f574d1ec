#include "effects/scenes/SceneEffectTypes.h"

#include "effects/scenes/SceneComponents.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic {

void RegisterSceneEffectTypes(Host::TypeRegistry& types) {
    types.Add<ConstantRotator, SearchWaveTest, Solvane::Gizmos::ColliderGizmo>();
}

}  // namespace Fennic
