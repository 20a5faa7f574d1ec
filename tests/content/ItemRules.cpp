// Items and papers that load without complaint, and then cannot be collected or kept, or teach nothing.
#include "content/Content.h"
#include "engine/core/data/BaseDataGameStates.h"
#include "game/inventory/archive/DataArchive.h"
#include "game/inventory/items/InventoryBundleInstaller.h"
#include "game/inventory/items/InventoryItemCollector.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "game/inventory/items/ItemComparers.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane;
using Archive::Domain::Object::ParamArchive;
using Fennic::Velin::InventoryItemCollector;
using Fennic::Velin::InventoryItemStateComponent;

template <class Table>
std::set<int> Declared(const Content& content, std::string_view label) {
    std::set<int> indices;
    for (const auto& [table, place] : content.Labelled<Table>(label)) {
        for (const auto& row : table.Params) {
            indices.insert(row->Index);
        }
    }
    return indices;
}

bool HasInventory(const Content& content, const Host::Ref<Item::IItemGroup>& group) {
    return std::ranges::any_of(
        content.All<InventoryBundle::Infrastructure::InventoryBundleInstaller::InventoryParam>(),
        [&](const auto& param) { return Item::ItemGroupEqualityComparer()(param.value.m_group, group); });
}

}  // namespace

CONTENT_RULE(CarriedItemsHaveASwitchAGroupAndAModel) {
    const std::set<int> switches = Declared<Fennic::Velin::DataGameSwitches>(content, "SwitchDataFile");
    for (const auto& [item, place] : content.Labelled<Item::AssetItem>("InventoryItems")) {
        if (item.Id() != std::to_string(item.Index())) {
            content.Report(place / "m_id", "An item's id is its index in digits.");
        }
        if (!switches.contains(item.Index())) {
            content.Report(place / "m_index",
                           "No file switch has this index, so the start of a chapter does not reset it.");
        }
        if (!HasInventory(content, item.Group())) {
            content.Report(place / "m_group",
                           "No inventory is configured for this group, so the item vanishes when it is let go.");
        }
        if (item.AssetKey().IsEmpty()) {
            content.Report(place / "m_assetReference", "Without a model the item is not listed after loading.");
        }
    }
}

CONTENT_RULE(ScenesWithFindsHaveACollector) {
    for (const Tree& tree : content.Trees()) {
        const auto has = [&]<class T>() {
            return std::ranges::any_of(tree.objects->roots, [](const Host::Transform* root) {
                return root->Self()->GetBelow<T>(Host::Inactive::Include) != nullptr;
            });
        };
        if (tree.isScene && has.operator()<InventoryItemStateComponent>() &&
            !has.operator()<InventoryItemCollector>()) {
            content.Report(tree.place, "Without an InventoryItemCollector, finds that the player owns lie here again.");
        }
    }
}

CONTENT_RULE(PapersAreDeclaredAndAnnounceWhatTheyTeach) {
    const std::set<int> switches = Declared<Fennic::Velin::DataGameSwitches>(content, "SwitchDataFile");
    const std::set<int> variables = Declared<Fennic::Velin::DataGameVariables>(content, "VariableDataFile");
    for (const auto& [paper, place] : content.All<ParamArchive>()) {
        if (!variables.contains(paper.Index())) {
            content.Report(place / "m_index",
                           "No file variable has this index, so the start of a chapter does not reset it.");
        }
        for (const auto& condition : paper.ReleaseConditionElements()) {
            if (condition.Index() != 0 && !switches.contains(condition.Index())) {
                content.Report(place / "m_releaseConditionIndices",
                               fmt::format("{} is no file switch.", condition.Index()));
            }
        }
        if (!paper.ReleasesProbeLog() &&
            !(paper.SubjectSaveIndices().empty() && paper.SubjectInfoSaveIndices().empty())) {
            content.Report(place / "m_secondLineTextId", "Without this line the paper adds nothing to the probe log.");
        }
    }
}

}  // namespace ContentCheck
