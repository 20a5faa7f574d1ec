/*
 * Gives or takes one item, by its list position, at each targeted collector in turn.
 */
#include "game/commands/InventoryCommands.h"

#include "game/inventory/items/InventoryItemCollector.h"

namespace Fennic::Velin {

Host::Task<> CommandInventoryItemSetter::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const GameObject& object : GetTargetedGameObjects(processor)) {
        const auto collector = object->Get<InventoryItemCollector>();
        if (!collector) {
            // With targets A, B and C of which only B has no collector, A is already changed and C
            // is never reached.
            break;
        }
        if (IsRemoveItem) {
            collector->RemoveItemFromCommand(InventoryItemIndex);
        } else {
            collector->SetItemFromCommand(InventoryItemIndex);
        }
    }
    return {};
}

}  // namespace Fennic::Velin
