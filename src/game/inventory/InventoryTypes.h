// What the player owns and knows. Begin with items/, where an item is defined (IItem.h) and the owned ones are listed.
// inventory_menu/ has the box in which he sees his items, and item_info/ the panel that describes the one in his hand.
// info_menu/ has the info menu, and archive/ its collection of papers.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the components and assets of this folder, so that content can use them.
void RegisterInventoryTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
