/*
 * Hands the component types of the time limits to a registry that the caller provides, and keeps
 * nothing itself.
 */
#include "game/devices/scene/time_limit/TimeLimitTypes.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/devices/scene/time_limit/TimeLimitSequence.h"
#include "game/devices/scene/time_limit/UITimeLimitDisplay.h"
#include "game/devices/scene/time_limit/UITimerGauge.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

void RegisterTimeLimitTypes(Host::TypeRegistry& types) {
    using namespace UI::TimeLimit;
    // The call takes the types themselves, so a type added here needs its header included above.
    types.Add<UITimerGauge, UITimeLimitCountdown, UITimeLimitDisplay, MonitorInteraction::TimeLimitSequence>();
}

}  // namespace Fennic::Solvane
