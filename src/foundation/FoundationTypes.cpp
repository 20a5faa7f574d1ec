#include "foundation/FoundationTypes.h"

#include "foundation/core/CommonSetting.h"
#include "foundation/core/SceneComponents.h"
#include "foundation/core/Timer.h"
#include "foundation/data/SpriteSwitcher.h"
#include "host/objects/SceneObject.h"
#include "host/objects/TypeRegistry.h"
#include "host/picture/SpriteVisual.h"

namespace Fennic {

void RegisterFoundationTypes(Host::TypeRegistry& types) {
    types.Add<CommonSetting, DeactivateOnStart, DefaultAnimationState, DestroySelf, SpriteSwitcher, Timer>();
}

}  // namespace Fennic
