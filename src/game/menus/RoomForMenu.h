// Moves the player away from a wall before a menu opens in front of him, because the wall would hide the menu:
//
//     MakeRoomForMenu();
#pragma once

namespace Fennic::Solvane {

/// Moves the player straight back until there is no wall within his arm's reach, or until something behind him is in
/// the way.
void MakeRoomForMenu();

}  // namespace Fennic::Solvane
