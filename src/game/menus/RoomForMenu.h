// Menus that open before the player's eyes would be hidden in a wall that he stands close to:
//
//     MakeRoomForMenu();
#pragma once

namespace Fennic::Solvane {

/// Moves the player straight back until there is no wall within his arm's reach, or until something behind him is in
/// the way.
void MakeRoomForMenu();

}  // namespace Fennic::Solvane
