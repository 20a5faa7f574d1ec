/*
 * Plays one command with three targets, the second of which has no collector, and checks that the
 * third is not reached.
 */
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/inventory/InventoryRig.h"

namespace Fennic::Solvane::Inventory {
namespace {

TEST(InventoryCommand, EndsAtTheFirstTargetWithoutACollector) {
    InventoryRig rig({}, R"(
        {"$id": "keys", "$components": [{"$type": "InventoryItemCollector", "m_commandInventoryItemList": ["Case/Items/LampRoomKey"]}]},
        {"$id": "stone"},
        {"$id": "glass", "$components": [{"$type": "InventoryItemCollector", "m_commandInventoryItemList": ["Case/Items/SpareGlass"]}]},
        {"$name": "Gift", "$components": [{"$type": "SequenceComponentEmbed", "m_objectReferences": ["#keys", "#stone", "#glass"],
                                           "m_commands": [{"$type": "CommandInventoryItemSetter", "TargetIndexes": [0, 1, 2]}]}]})");
    rig.The<Velin::BaseSequenceComponent>("Gift")->Play();
    rig.Wait(0.5);
    // The keys were collected before the command met the stone, and they stay. SpareGlass lies
    // behind it and must not be listed.
    EXPECT_EQ(rig.Listed(), std::to_string(Key));
}

}  // namespace
}  // namespace Fennic::Solvane::Inventory
