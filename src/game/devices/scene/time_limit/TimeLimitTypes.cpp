#include "game/devices/scene/time_limit/TimeLimitTypes.h"

#include "game/devices/scene/time_limit/UITimerGauge.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane {

void RegisterTimeLimitTypes(Host::TypeRegistry& types) {
    types.Add<UI::TimeLimit::UITimerGauge>();
}

}  // namespace Fennic::Solvane
