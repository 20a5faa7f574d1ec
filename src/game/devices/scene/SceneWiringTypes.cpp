/*
 * Passes the wiring components to the registry it is given, one call per group; a new component of
 * these kinds needs its include above and an entry in the function.
 */
#include "game/devices/scene/SceneWiringTypes.h"

#include "game/devices/scene/events/DelayUniqueEvent.h"
#include "game/devices/scene/events/SceneEvents.h"
#include "game/devices/scene/events/TransformHelpers.h"
#include "game/devices/scene/gauges/IndicatorMediator.h"
#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/devices/scene/remote/RemoteActions.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterSceneWiringTypes(Host::TypeRegistry& types) {
    using namespace Event;
    types.Add<Indicator::IndicatorMediator, Indicator::TweenFillableIndicator>();
    // The names without a prefix here and in the next call can come from `Event`, through the
    // using directive, which ends with this function. The other groups spell out their namespaces.
    types.Add<SimpleEvent, AwakeEvent, DestroyEvent, ActivatableEvent, OnceEvent, ResetableOnceEvent>();
    types.Add<EventProxy, EventProxySubscriber, SimpleToggler, DelayUniqueEvent>();
    types.Add<ObjectControl::ManualReparent, UI::HorizontalBillboard>();
    types.Add<RemoteAction::RemoteActionEmitter, RemoteAction::RemoteActionReceiver,
              RemoteAction::Installer::RemoteActionInstaller>();
}

}  // namespace Fennic::Solvane
