/*
 * Adds the scene effect components to the host's type registry, in one call for those of
 * SceneComponents.h and one for the dream controller and its base.
 */
#include "effects/scenes/SceneEffectTypes.h"

#include "effects/particles/ParticleEmittorManager.h"
#include "effects/scenes/AdvTownDreamController.h"
#include "effects/scenes/SceneComponents.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic {

void RegisterSceneEffectTypes(Host::TypeRegistry& types) {
    types.Add<ConstantRotator, SearchWaveTest, Solvane::Gizmos::ColliderGizmo>();
    types.Add<Velin::AdvTownDreamControllerBase, Velin::AdvTownDreamController>();
}

}  // namespace Fennic
