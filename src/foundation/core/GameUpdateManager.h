// Work for every frame, as streams that end with the object that does it:
//
//     GameUpdateManager::BehaviorUpdateAsObservable(this).Subscribe([this] { Turn(); }).AddTo(this);
//
// The update streams come after all update hooks, the late ones after all late hooks. Listeners are served in the order
// in which they subscribed.
#pragma once

#include "host/streams/Stream.h"

namespace Host {
class Component;
class SceneObject;
}  // namespace Host

namespace Fennic::GameUpdateManager {

using Updates = Host::Observable<Host::Unit>;

/// Never ends.
Updates UpdateObservable();

/// Until the scene object is destroyed.
Updates ObjectUpdateAsObservable(const Host::SceneObject* go);

/// Until the component is destroyed, but only in frames in which it is active and enabled.
Updates BehaviorUpdateAsObservable(const Host::Component* be);

/// Until the component is destroyed, also while it is switched off.
Updates BehaviorAlwaysUpdateAsObservable(const Host::Component* be);

Updates LateUpdateObservable();
Updates ObjectLateUpdateAsObservable(const Host::SceneObject* go);
Updates BehaviorLateUpdateAsObservable(const Host::Component* be);
Updates BehaviorAlwaysLateUpdateAsObservable(const Host::Component* be);

}  // namespace Fennic::GameUpdateManager
