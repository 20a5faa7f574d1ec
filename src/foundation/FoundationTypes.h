// Registers the foundation's types under their names, so that content can use them.
//
// This folder has the small tools on which the engine and the game are built: pools, reservations and singletons
// (core/), tables and lists (data/), blend stacks and easing (animation/), vectors and curves (math/). They know
// nothing of the story.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterFoundationTypes(Host::TypeRegistry& types);

}  // namespace Fennic
