// Switches between an area's normal pair of scenes and that of its dream version, the "twin". Both pairs stay loaded,
// and the player stays where he is. `ExtendedDreamSystem` does this while the screen is covered:
//
//     co_await SceneSwap::ToTwinAsync(*area, token);
//
// A scene that is not managed is skipped when its pair is switched off. If it is to be switched on, the swap fails.
// After a failure or a cancellation, both pairs are as they were before.
#pragma once

#include "game/exploration/dream/ExtendedDreamTable.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::Visor::SceneSwap {

/// Shows the twin, and loads it first if necessary. Throws `InvalidOperationException` with the scene's name if the
/// twin's descriptor does not start, or does not add the twin's background. A change of scene cancels the swap.
Host::Task<> ToTwinAsync(ExtendedDreamModel area, Host::CancellationToken token);

void ToBase(const ExtendedDreamModel& area);

}  // namespace Fennic::Solvane::Visor::SceneSwap
