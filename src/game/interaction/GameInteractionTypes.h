// Everything that the player's hands can touch, take and work. This function registers the folder's types for content.
//
// - object/ is the place to begin: `InteractableObject` makes a prop respond to hands, with the help of guide/ (ghost
//   hands), indication/ (highlights and the search wave) and memory/ (memory dives).
// - controls/ has buttons, dials and cranks, and sockets/ the places into which things fit.
// - hands/ poses and moves the hands themselves, and sight/ notices where the player looks.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterGameInteractionTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
