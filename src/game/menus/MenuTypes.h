// The menus of the game. This folder has what they share: dialogs (begin with DialogFacade.h), buttons, and the
// `MenuStopper` that decides whether a menu may open. Below it, system/ has the system menu, settings/ the option
// panels, pause/ the system that pauses the game, and achievements/ the achievements.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the components and assets of the menus, so that content can use them.
void RegisterMenuTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
