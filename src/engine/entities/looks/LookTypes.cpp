/*
 * Puts the classes of this folder into the host's type registry in one place, grouped into addons,
 * the dither outline, the parameters and the data of the render modes. The classes are named as
 * template arguments, so each needs its header included above, and a new class that content should
 * name needs an entry in this function.
 */
#include "engine/entities/looks/LookTypes.h"

#include "engine/entities/looks/BaseEntityAddonDitherOutlineRenderer.h"
#include "engine/entities/looks/DataMaterialRendererParticleFade.h"
#include "engine/entities/looks/EntityAddonRendererChara.h"
#include "engine/entities/looks/EntityAddonRendererGeneral.h"
#include "engine/entities/looks/EntityAddonRendererWindow.h"
#include "engine/rendering/PointCacheAsset.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Collider.h"
#include "host/picture/particles/Kernel.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {

void RegisterLookTypes(Host::TypeRegistry& types) {
    types.Add<EntityAddonRendererGeneral, EntityAddonRendererChara, EntityAddonRendererWindow>();
    types.Add<BaseEntityAddonDitherOutlineRenderer>();
    types.Add<ParamAddonRendererComponent, ParamRendererComponentTransitionEffect>();
    types.Add<DataMaterialRenderer, DataMaterialRendererDitherOutline, DataMaterialRendererMonochromeHolo>();
    types.Add<DataMaterialRendererHolo, DataMaterialRendererParticleFadeIn, DataMaterialRendererParticleFadeOut>();
}

}  // namespace Fennic::Velin
