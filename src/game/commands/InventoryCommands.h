// The command with which a scene's sequence gives the player an item, or takes one away:
//
//     "m_objectReferences": ["#collector"],
//     "m_commands": [{"$type": "CommandInventoryItemSetter", "InventoryItemIndex": 0}]
#pragma once

#include "engine/commands/scene/BaseCommandGameObject.h"

namespace Fennic::Velin {

/// Asks the `InventoryItemCollector` of each target, without effect or sound. Ends at the first target that has none.
class CommandInventoryItemSetter final : public BaseCommandGameObject {
    HOST_TYPE(CommandInventoryItemSetter, BaseCommandGameObject, HOST_FIELD(InventoryItemIndex),
              HOST_FIELD(IsRemoveItem))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int InventoryItemIndex = 0;  // a position in the collector's list, not the item's own index
    bool IsRemoveItem = false;
};

}  // namespace Fennic::Velin
