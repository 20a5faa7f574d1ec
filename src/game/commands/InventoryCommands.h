// The command with which a scene's sequence gives the player an item, or takes one away:
//
//     "m_objectReferences": ["#collector"],
//     "m_commands": [{"$type": "CommandInventoryItemSetter", "InventoryItemIndex": 0}]
#pragma once

#include "engine/commands/scene/BaseCommandGameObject.h"

namespace Fennic::Velin {

/// Makes the `InventoryItemCollector` of each target add or remove the item, without effect or sound. Stops at the
/// first target that has none.
class CommandInventoryItemSetter final : public BaseCommandGameObject {
    HOST_TYPE(CommandInventoryItemSetter, BaseCommandGameObject, HOST_FIELD(InventoryItemIndex),
              HOST_FIELD(IsRemoveItem))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int InventoryItemIndex = 0;  // a position in the collector's list, not the item's own index
    bool IsRemoveItem = false;   // takes the item away instead of giving it
};

}  // namespace Fennic::Velin
