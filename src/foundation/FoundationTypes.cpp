#include "foundation/FoundationTypes.h"

#include "foundation/core/CommonSetting.h"
#include "foundation/core/SceneComponents.h"
#include "foundation/core/Timer.h"
#include "foundation/data/SpriteSwitcher.h"
#include "host/objects/TypeRegistry.h"

namespace Fennic {

void RegisterFoundationTypes(Host::TypeRegistry& types) {
    types.Add<CommonSetting, DeactivateOnStart, DefaultAnimationState, DestroySelf, ImageSwitcher, SpriteSwitcher,
              Timer>();
}

}  // namespace Fennic
