/*
 * Adds the shading components, picture features and their data types to the registry that the
 * caller passes in. It keeps no state of its own.
 */
#include "effects/shading/ShadingTypes.h"

#include "effects/shading/Caustics.h"
#include "effects/shading/MonochromeController.h"
#include "effects/shading/MonochromeGlobalParameter.h"
#include "effects/shading/ProjectionMapper.h"
#include "effects/shading/ProjectionMappingFeature.h"
#include "effects/shading/RenderScaleSwitch.h"
#include "effects/shading/ReproductionHologramParam.h"
#include "effects/shading/SceneLights.h"
#include "effects/shading/SetParamsFeature.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic {

// A new type with HOST_TYPE in this folder needs an entry here as well. SetParamsPass has none,
// because its feature creates it directly in code.
void RegisterShadingTypes(Host::TypeRegistry& types) {
    types.Add<MonochromeController, Solvane::ShaderGlobal::MonochromeGlobalParameter>();
    types.Add<CausticsSerializedData, ProjectionMapper, DirectProjectionMapper>();
    types.Add<ProjectionMappingFeature, SetParamsFeature, RenderScaleSwitch>();
    types.Add<AppAmbientLight, Graphics::ProjectionLight, Graphics::SceneRimLight, LightMapCopier>();
    types.Add<ReproductionHologramParam>();
}

}  // namespace Fennic
