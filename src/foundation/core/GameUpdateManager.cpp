/*
 * Builds the per-frame streams: those bound to a scene object and the "always" ones cut a shared
 * stream short at destruction, while the other component streams come from the host.
 */
#include "foundation/core/GameUpdateManager.h"

#include "host/objects/SceneObject.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::GameUpdateManager {

Updates UpdateObservable() {
    // Created on the first call; later calls return a copy of this same stream.
    static const Updates updates = Host::EveryUpdate();
    return updates;
}

Updates ObjectUpdateAsObservable(const Host::SceneObject* go) {
    return UpdateObservable().TakeUntilDestroyed(go);
}

Updates BehaviorUpdateAsObservable(const Host::Component* be) {
    return Host::EveryUpdateOf(be);
}

Updates BehaviorAlwaysUpdateAsObservable(const Host::Component* be) {
    return UpdateObservable().TakeUntilDestroyed(be);
}

Updates LateUpdateObservable() {
    static const Updates updates = Host::EveryLateUpdate();
    return updates;
}

Updates ObjectLateUpdateAsObservable(const Host::SceneObject* go) {
    return LateUpdateObservable().TakeUntilDestroyed(go);
}

Updates BehaviorLateUpdateAsObservable(const Host::Component* be) {
    return Host::EveryLateUpdateOf(be);
}

Updates BehaviorAlwaysLateUpdateAsObservable(const Host::Component* be) {
    // Uses the shared stream because the host's per-component one skips frames while the component
    // is disabled.
    return LateUpdateObservable().TakeUntilDestroyed(be);
}

}  // namespace Fennic::GameUpdateManager
