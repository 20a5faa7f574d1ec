/*
 * Adds the proxy, gauge and material switch components to the type registry, under which content
 * names them as "$type". Just the final classes are listed: the shared bases `BaseMaterialProxy`,
 * `BaseMaterialFill` and `BaseAnimatorParameterProxy` are there to be derived from. A new
 * component is not registered by being declared in one of the included headers; it also has to be
 * named in this function.
 */
#include "effects/proxies/ProxyTypes.h"

#include "effects/proxies/AnimatorProxies.h"
#include "effects/proxies/GraphicColorLerpProxy.h"
#include "effects/proxies/MaterialFill.h"
#include "effects/proxies/MaterialProxies.h"
#include "effects/proxies/MaterialSwitches.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/PanelElement.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic {

void RegisterProxyTypes(Host::TypeRegistry& types) {
    using namespace Solvane::AnimatorProxy;
    using namespace Solvane::MaterialProxy;
    using namespace Solvane::Materials;
    types.Add<RendererMaterialColorPropertyProxy, RendererMaterialFloatPropertyProxy>();
    types.Add<RendererMultiMaterialColorPropertyProxy, RendererMultiMaterialFloatPropertyProxy>();
    types.Add<AnimatorBoolParameterProxy, AnimatorFloatParameterProxy, AnimatorStateProxy>();
    types.Add<Solvane::UIGraphicProxy::GraphicColorLerpProxy, MeshMaterialFill, SpriteMaterialFill>();
    types.Add<ChangeMaterialBySequence, DitherActivator, MaterialKeywordActivator, SharedMaterialInstantiater>();
}

}  // namespace Fennic
