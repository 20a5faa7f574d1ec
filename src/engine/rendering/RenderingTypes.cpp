/*
 * Adds the object and component types for rendering to the type registry in one call, gathering
 * them from two other namespaces as well as this one.
 */
#include "engine/rendering/RenderingTypes.h"

#include "engine/rendering/Faders.h"
#include "engine/rendering/PointCacheAsset.h"
#include "engine/rendering/RenderQueueSetter.h"
#include "engine/rendering/SceneRenderSettings.h"
#include "engine/rendering/ScreenFadeReceiever.h"
#include "engine/rendering/VignetteContainer.h"
#include "engine/rendering/VignetteParameterData.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelImage.h"

namespace Fennic::Velin {

// Structs that serve as parts of these types, such as `PointCacheAsset::Point` and
// `RenderQueueSetter::Data`, are not added here.
void RegisterRenderingTypes(Host::TypeRegistry& types) {
    types.Add<Solvane::Graphics::SceneRenderSettings, PointCacheAsset, RenderQueueSetter>();
    types.Add<ScreenFadeReceiever, FaderCanvas, FaderImage, FaderMaterial>();
    types.Add<VignetteContainer, VignetteParameterData>();
}

}  // namespace Fennic::Velin
