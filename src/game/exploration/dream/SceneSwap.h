// Switches between an area's waking pair of scenes and its twin. Both pairs stay loaded, and the player stays where he
// is. `ExtendedDreamSystem` does so behind its fades:
//
//     co_await SceneSwap::ToTwinAsync(*area, token);
//
// A scene that is not managed is skipped when its pair is switched off, and fails the swap when it is to be switched
// on. After a failure or a cancellation both pairs are as they were before.
#pragma once

#include "game/exploration/dream/ExtendedDreamTable.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::Visor::SceneSwap {

/// Loads the twin if it is not there yet. Fails with `InvalidOperationException`, naming the scene, when the twin's
/// descriptor does not start up, or does so without adding the twin's background. A change of scene cancels it.
Host::Task<> ToTwinAsync(ExtendedDreamModel area, Host::CancellationToken token);

void ToBase(const ExtendedDreamModel& area);

}  // namespace Fennic::Solvane::Visor::SceneSwap
