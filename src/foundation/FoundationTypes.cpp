/*
 * Passes the foundation's types to the given registry in one call, which makes them available to
 * content by name.
 */
#include "foundation/FoundationTypes.h"

#include "foundation/animation/BaseTweenHelper.h"
#include "foundation/core/CommonSetting.h"
#include "foundation/core/SceneComponents.h"
#include "foundation/core/Timer.h"
#include "foundation/data/BaseDataTable.h"
#include "foundation/data/SpriteSwitcher.h"
#include "foundation/math/SplinePath.h"
#include "foundation/math/VelocityEstimatorAdvanced.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic {

void RegisterFoundationTypes(Host::TypeRegistry& types) {
    // A type that content should find by name has to be in this list, with its header included
    // above.
    types.Add<CommonSetting, DeactivateOnStart, DefaultAnimationState, DestroySelf, DummyGraphic, ImageSwitcher,
              OffsetTweenHelper, ScaleTweenHelper, SplinePath, SplinePathRunner, SplinePathSetter, SpriteSwitcher,
              Timer, VelocityEstimatorAdvanced, Solvane::ExcelDataTable::EmptyData>();
}

}  // namespace Fennic
