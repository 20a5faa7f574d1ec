// Streams that emit in every frame, and end with the object that they belong to:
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

/// Emits in every frame, and never ends.
Updates UpdateObservable();

/// Emits in every frame until the scene object is destroyed.
Updates ObjectUpdateAsObservable(const Host::SceneObject* go);

/// Emits in each frame in which the component is active and enabled, until it is destroyed.
Updates BehaviorUpdateAsObservable(const Host::Component* be);

/// Emits in every frame until the component is destroyed, even while it is disabled or inactive.
Updates BehaviorAlwaysUpdateAsObservable(const Host::Component* be);

Updates LateUpdateObservable();
Updates ObjectLateUpdateAsObservable(const Host::SceneObject* go);
Updates BehaviorLateUpdateAsObservable(const Host::Component* be);
Updates BehaviorAlwaysLateUpdateAsObservable(const Host::Component* be);

}  // namespace Fennic::GameUpdateManager
