// Items and papers that load without complaint, and then cannot be collected or kept, or teach nothing.
#include "content/CheckAll.h"
#include "content/Declared.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "game/commands/ArchiveCommands.h"
#include "game/commands/InventoryCommands.h"
#include "game/inventory/archive/DataArchive.h"
#include "game/inventory/inventory_menu/InventoryItemSlot.h"
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"
#include "game/inventory/items/InventoryBundleInstaller.h"
#include "game/inventory/items/InventoryItemCollector.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "game/inventory/items/ItemComparers.h"
#include "game/minigames/pattern/SubQuest001NPCList.h"
#include "host/services/Localisation.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane;
using Archive::Domain::Object::DataArchive;
using Archive::Domain::Object::ParamArchive;
using Fennic::Velin::InventoryItemCollector;
using Fennic::Velin::InventoryItemStateComponent;

// Checks items and papers against what the game needs in order to collect, keep, show or teach
// them: labels, declared switches and variables, inventories, slots, models and texts. The helpers
// gather facts from all scenes and templates first, such as who gives an item and which items are
// taken away, and the rules then look up single items in them. Items are told apart by their
// address, so the pointers in these collections hold only as long as the content they were taken
// from. Groups, in contrast, are compared by ItemGroupEqualityComparer.
bool HasInventory(const Content& content, const Host::Ref<Item::IItemGroup>& group) {
    return std::ranges::any_of(
        content.All<InventoryBundle::Infrastructure::InventoryBundleInstaller::InventoryParam>(),
        [&](const auto& param) { return Item::ItemGroupEqualityComparer()(param.value.m_group, group); });
}

/// The items that the player can own, with the scenes and templates in which a prop that can be collected stands for
/// them, or the story gives them. Others are only described while he holds them.
std::map<const Item::IItem*, std::set<std::string>> ItemsToOwn(const Content& content) {
    std::map<const Item::IItem*, std::set<std::string>> items;
    ForAll<InventoryItemStateComponent>(content, [&](const auto& prop, const Tree& tree) {
        // The lambda's parameter is generic, so the compiler needs the word template to read
        // GetAll as a template call.
        for (const auto& holder : prop.Self()->template GetAll<Item::AssetItemHolder>()) {
            items[holder->Value().Get()].insert(tree.name);
        }
    });
    // Items that a collector lists count as obtainable whether or not a command hands them out.
    ForAll<InventoryItemCollector>(content, [&](const auto& collector, const Tree& tree) {
        for (const auto& item : collector.CommandInventoryItemList()) {
            items[item.Get()].insert(tree.name);
        }
    });
    return items;
}

/// The items that a sequence takes away again.
std::set<const Item::IItem*> ItemsTakenAway(const Content& content) {
    std::set<const Item::IItem*> items;
    for (const auto& [component, place] : content.All<Fennic::Velin::SequenceComponentEmbed>()) {
        const auto& objects = component.ObjectReferences();
        for (const auto& command : component.CommandList().List) {
            const auto* const taking = dynamic_cast<const Fennic::Velin::CommandInventoryItemSetter*>(command.get());
            // Commands that give an item, and those of another kind, end up with -1 and so find no
            // collector.
            const int target = taking && taking->IsRemoveItem ? taking->GetFirstTarget() : -1;
            // The range is tested before the subscript, and the entry before Get. A target beyond
            // the list is only skipped here; CommandsFindTheirObjects reports it.
            const auto collector = target >= 0 && target < std::ssize(objects) && objects[target]
                                       ? objects[target]->Get<InventoryItemCollector>()
                                       : nullptr;
            if (collector && taking->InventoryItemIndex < std::ssize(collector->CommandInventoryItemList())) {
                items.insert(collector->CommandInventoryItemList()[taking->InventoryItemIndex].Get());
            }
        }
    }
    return items;
}

}  // namespace

CONTENT_RULE(CarriedItemsHaveASwitchAGroupAndAModel) {
    const Declared declared(content);
    for (const auto& [item, place] : content.Labelled<Item::AssetItem>("InventoryItems")) {
        // The comparison is one of text: for index 7 only "7" will do, and "07" is reported.
        if (item.Id() != std::to_string(item.Index())) {
            content.Report(place / "m_id", "An item's id is its index in digits.");
        }
        if (!declared.HasFileSwitch(item.Index())) {
            content.Report(place / "m_index",
                           "No file switch has this index, so the start of a chapter does not reset it.");
        }
        // HasInventory looks through the groups of all installers, so one matching inventory
        // anywhere in the content is enough.
        if (!HasInventory(content, item.Group())) {
            content.Report(place / "m_group",
                           "No inventory is configured for this group, so the item vanishes when it is let go.");
        }
        if (item.AssetKey().IsEmpty()) {
            content.Report(place / "m_assetReference", "Without a model the item is not listed after loading.");
        }
        // One report covers both fields, whichever of them is empty.
        if (item.Name().IsEmpty() || item.Text().IsEmpty()) {
            content.Report(place, "It needs its m_name and its m_text.");
        }
    }
}

CONTENT_RULE(ItemsAndPapersHaveTheirLabel) {
    const auto items = ItemsToOwn(content);
    const auto labelledItems = content.Labelled<Item::AssetItem>("InventoryItems");
    for (const auto& [item, place] : content.All<Item::AssetItem>()) {
        // Only items that can be owned need the label; one that nobody gives may do without. The
        // projection compares addresses, so a labelled copy with equal fields does not count.
        if (items.contains(&item) &&
            !std::ranges::count(labelledItems, &item, [](const auto& each) { return &each.value; })) {
            content.Report(place, fmt::format("{} needs the label InventoryItems, or a continued game loses the item.",
                                              content.RowOf(place)));
        }
    }
    for (const auto& [item, place] : labelledItems) {
        const auto owners = items.find(&item);
        // An item's own model can carry a holder for it, which does not yet place it in the game.
        // So a tree named like the item's asset key is not accepted as a find.
        const auto isOwnModel = [&](const std::string& tree) { return tree == item.AssetKey().key; };
        // If the key is K, an item found only in K is reported, and one found in K and in a scene
        // is not. The first test also keeps owners->second from being read when there is no entry.
        if (owners == items.end() || std::ranges::all_of(owners->second, isOwnModel)) {
            content.Report(place, "Nobody can get it: no find has it as its m_itemInfo, and no collector gives it.");
        }
    }
    const auto labelledPapers = content.Labelled<DataArchive>("DataArchive");
    // Unlike items, papers need their label without regard to who uses them.
    for (const auto& [papers, place] : content.All<DataArchive>()) {
        if (!std::ranges::count(labelledPapers, &papers, [](const auto& each) { return &each.value; })) {
            content.Report(place, fmt::format("The archive leaves them out: {} needs the label DataArchive.",
                                              content.RowOf(place)));
        }
    }
}

CONTENT_RULE(ABoxHasASlotForEachItem) {
    const auto takenAway = ItemsTakenAway(content);
    for (const auto& [box, place] : content.All<Inventory::InventoryMenuObjectController>()) {
        // FieldOf reads the member by its name as a string, so renaming m_itemSlotsHolder means
        // changing it here as well.
        const auto& slots = FieldOf<Host::Ref<Inventory::InventoryItemSlotsHolder>>(box, "m_itemSlotsHolder");
        for (const auto& group : box.InventryMenuItemGroupList()) {
            // Only labelled items are counted. One that can be owned but lacks the label is
            // reported by ItemsAndPapersHaveTheirLabel.
            const auto items =
                std::ranges::count_if(content.Labelled<Item::AssetItem>("InventoryItems"), [&](const auto& item) {
                    // An item that some sequence removes does not need a lasting slot, so it is
                    // left out of the count.
                    return Item::ItemGroupEqualityComparer()(item.value.Group(), group) &&
                           !takenAway.contains(&item.value);
                });
            // Each group is measured alone against all slots of the box: with 8 slots, 8 items fit
            // and 9 are reported. A box without a slots holder is skipped.
            if (slots && items > slots->ItemSlotCount()) {
                content.Report(place,
                               fmt::format("\"{}\" has {} slots, but the group {} has {} items that no sequence "
                                           "takes away. A player who owns all of them does not see the last ones.",
                                           box.ObjectName(), slots->ItemSlotCount(), group->Label(), items));
            }
        }
    }
}

CONTENT_RULE(ScenesWithFindsHaveACollector) {
    for (const Tree& tree : content.Trees()) {
        // T appears in no parameter and cannot be deduced, which is why the calls below spell out
        // operator(). Inactive objects are searched too, because a find or collector may be
        // switched on later.
        const auto has = [&]<class T>() {
            return std::ranges::any_of(tree.objects->roots, [](const Host::Transform* root) {
                return root->Self()->GetBelow<T>(Host::Inactive::Include) != nullptr;
            });
        };
        // Templates are exempt. In a scene, one collector under any root is enough for all its
        // finds.
        if (tree.isScene && has.operator()<InventoryItemStateComponent>() &&
            !has.operator()<InventoryItemCollector>()) {
            content.Report(tree.place, "Without an InventoryItemCollector, finds that the player owns lie here again.");
        }
    }
}

CONTENT_RULE(PapersAreDeclaredAndAnnounceWhatTheyTeach) {
    const Declared declared(content);
    for (const auto& [paper, place] : content.All<ParamArchive>()) {
        if (!declared.HasFileVariable(paper.Index())) {
            content.Report(place / "m_index",
                           "No file variable has this index, so the start of a chapter does not reset it.");
        }
        for (const auto& condition : paper.ReleaseConditionElements()) {
            // Index 0 is exempt from the check, as it is in ConditionsOfPapersAreMet.
            if (condition.Index() != 0 && !declared.HasFileSwitch(condition.Index())) {
                content.Report(place / "m_releaseConditionIndices",
                               fmt::format("{} is no file switch.", condition.Index()));
            }
        }
        // A paper with both lists empty teaches nothing and may lack the line. One entry in either
        // list makes the line necessary.
        if (!paper.ReleasesProbeLog() &&
            !(paper.SubjectSaveIndices().empty() && paper.SubjectInfoSaveIndices().empty())) {
            content.Report(place / "m_secondLineTextId", "Without this line the paper adds nothing to the probe log.");
        }
    }
}

/// A written switch opens nothing: the archive looks at a paper only when a condition is met in one of these ways.
CONTENT_RULE(ConditionsOfPapersAreMet) {
    // Both sets have to be filled in this order: needed before the commands are judged, and met,
    // which the commands add to, before the papers are. If papers need 3 and 5, and commands set 3
    // and 7, then 7 is reported as unused and 5 as unmet, unless an ArchiveID is 5.
    std::set<int> met;
    for (const auto& [player, place] : content.All<SubQuest::SubQuest001NPCAssignData>()) {
        met.insert(player.ArchiveID);
    }
    std::set<int> needed;
    for (const auto& [paper, place] : content.All<ParamArchive>()) {
        for (const auto& condition : paper.ReleaseConditionElements()) {
            needed.insert(condition.Index());
        }
    }
    for (const auto& [command, place] : content.All<Fennic::Velin::CommandArchiveReleaseConditionSetRead>()) {
        met.insert(command.ArchiveReleaseConditionNumber);
        if (!needed.contains(command.ArchiveReleaseConditionNumber)) {
            content.Report(place, fmt::format("No paper has the condition {}.", command.ArchiveReleaseConditionNumber));
        }
    }
    for (const auto& [paper, place] : content.All<ParamArchive>()) {
        for (const auto& condition : paper.ReleaseConditionElements()) {
            if (condition.Index() != 0 && !met.contains(condition.Index())) {
                content.Report(place / "m_releaseConditionIndices",
                               fmt::format("Nobody meets the condition {}: it needs a "
                                           "CommandArchiveReleaseConditionSetRead.",
                                           condition.Index()));
            }
        }
    }
}

CONTENT_RULE(PapersHaveTheirTexts) {
    const auto& locales = Host::Localisation::Locales();
    // Only the first locale is read, or the tables already at hand if there are no locales. The
    // copy must not be const, because the lookup by table name below uses the subscript operator,
    // which adds an entry.
    auto texts = locales.empty() ? Host::Localisation::Tables() : Host::Localisation::ReadTables(locales.front());
    const Declared declared(content);
    for (const auto& [paper, place] : content.All<ParamArchive>()) {
        std::vector<Host::TextRef> needed{paper.TitleText(), paper.BodyText()};
        // The second line is required only of a paper that releases it.
        if (paper.ReleasesProbeLog()) {
            needed.push_back({paper.ProbeLogTableName(), paper.SecondLineTextId()});
        }
        const std::string images[] = {paper.DetailImageName(), paper.NormalElementImageName()};
        for (const std::string& image : images) {
            // A paper may do without pictures altogether, so nothing is reported if neither image
            // is listed. If just one is, the report names the other.
            if (!content.HasAsset(image) &&
                std::ranges::any_of(images, [&](const auto& other) { return content.HasAsset(other); })) {
                content.Report(place, fmt::format("The paper has a picture, but no catalogue lists {}.", image));
            }
        }
        for (const Host::TextRef& text : needed) {
            // An unknown table name yields an empty table here, so each text that refers to it is
            // reported as missing.
            if (!texts[text.table].contains(text.key)) {
                content.Report(place, fmt::format("The string table \"{}\" has no text {}.", text.table, text.key));
            }
        }
        for (const auto& switches : {paper.SubjectSaveIndices(), paper.SubjectInfoSaveIndices()}) {
            for (const int index : switches) {
                if (index != 0 && !declared.HasFileSwitch(index)) {
                    content.Report(place, fmt::format("It teaches nothing by {}, which is no file switch.", index));
                }
            }
        }
    }
}

CONTENT_RULE(ItemsHaveTheirOwnModel) {
    std::map<std::string, const Item::AssetItem*> owners;
    for (const auto& [item, place] : content.All<Item::AssetItem>()) {
        const std::string& model = item.AssetKey().key;
        // try_emplace keeps the first item seen with a model and returns that entry to later ones.
        // If items 4, 6 and 9 share a model in this order, 6 and 9 are reported, and both reports
        // name 4. Empty keys share an entry as well, but are never reported.
        if (const auto owner = owners.try_emplace(model, &item).first; !model.empty() && owner->second != &item) {
            content.Report(place / "m_assetReference",
                           fmt::format("This is the model of item {} already.", owner->second->Index()));
        }
    }
}

}  // namespace ContentCheck
