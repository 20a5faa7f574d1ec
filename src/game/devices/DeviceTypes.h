// The devices that the player works in a scene, and the components with which authors connect them.
//
// - scene/ is the place to begin: events/SceneEvents.h chains events without code, and gauges/ has the gauge that fills
//   while a hand stays. It also has monitors, time limits and remote actions.
// - facility/ has doors, lifts, levers and chests, and props/ has things to take, and the holo viewer.
// - puzzle/ has the parts of puzzles: what moves, what checks the solution, and what restores a solved room.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the types of props/, facility/, puzzle/ and scene/monitors/ for content.
void RegisterDeviceTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
