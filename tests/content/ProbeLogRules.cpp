// Diagrams and facts that load without complaint, and then cannot be seen, combined or heard.
#include "content/Declared.h"
#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataFact.h"
#include "engine/investigation/DataSubject.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "game/boot/localization/LocalizedDataText.h"
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"
#include "game/investigation/probe_log/facts/FactItemInfo.h"
#include "game/investigation/probe_log/facts/FactItemInteractable.h"
#include "game/investigation/probe_log/facts/ProbeLogMessageDispatcher.h"
#include "game/investigation/probe_log/window/ProbeLogWindow.h"
#include "host/objects/SceneObject.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using namespace Fennic::Solvane;
using namespace UI::CorrelationDiagram;

/// The first record of this class that matches, or null.
template <class T>
const T* Find(const Content& content, auto matches) {
    const auto all = content.All<T>();
    const auto found = std::ranges::find_if(all, [&](const Found<T>& each) { return matches(each.value); });
    return found != all.end() ? &found->value : nullptr;
}

// Ids are compared as whole strings, case included, and the first match in the order of All
// counts. An unknown id gives null; the rules below turn that null into a report or carry it along
// a chain of lookups.
template <class TRow>
const TRow* RowWithId(const Content& content, const std::string& id) {
    return Find<TRow>(content, [&](const TRow& row) { return row.Id == id; });
}

CONTENT_RULE(RowsOfTheProbeLogHaveTheirTextsAndImages) {
    const auto texts = content.Asset<TextData>(std::string(UI::InfoMenu::ProbeLogWindow::WINDOW_TEXT_ADDRESS));
    // A missing text table counts like a table without the row, so every row checked here is then
    // reported instead of the rule passing in silence. An empty image address is skipped, which
    // lets the subject infos pass "" and have just their text checked.
    const auto require = [&](const Place& place, int textId, const std::string& image) {
        if (!texts || std::ranges::count(texts->Params, textId, &Localization::LocalizedParamTextBasic::Index) == 0) {
            content.Report(place, fmt::format("The probe log's text table has no row {}.", textId));
        }
        if (!image.empty() && !content.HasAsset(image)) {
            content.Report(place, fmt::format("No catalogue lists {}.", image));
        }
    };
    for (const auto& [row, place] : content.All<DataDiagramRow>()) {
        require(place, row.TextId, row.ImageAddress);
        // A SaveIndex2 of 0 means that the diagram has no second state, so TextId2 and
        // ImageAddress2 may then name nothing.
        if (row.SaveIndex2 != 0) {
            require(place, row.TextId2, row.ImageAddress2);
        }
    }
    for (const auto& [row, place] : content.All<DataSubjectRow>()) {
        // A root is exempt and may lack both a text and an image.
        if (!row.IsRoot()) {
            require(place, row.TextId, row.ImageAddress);
        }
    }
    for (const auto& [row, place] : content.All<DataSubjectInfoRow>()) {
        require(place, row.TextId, "");
    }
    for (const auto& [row, place] : content.All<DataFactCombinationRow>()) {
        require(place, row.TextId, row.ImageAddress);
    }
}

/// What the log knows is kept in switches, each for one thing. So are the items that the player owns.
CONTENT_RULE(SwitchesOfTheProbeLogAreDeclaredAndMeanOneThing) {
    const Declared declared(content);
    // One map serves log rows and items alike, because both draw on the same range of switches. A
    // fact with SaveIndex 61 therefore collides with an item whose index is 61, although they
    // stand in different tables.
    std::map<int, Place> owners;
    // try_emplace keeps the first owner, so the report stands at the later place and names the
    // earlier one: if two facts have SaveIndex 72, the second is reported and points to the first.
    // Index 0 may stand in many rows, since it means that no switch is used.
    const auto own = [&](int index, const Place& place) {
        if (const auto [owner, isNew] = owners.try_emplace(index, place); !isNew && index != 0) {
            content.Report(place, fmt::format("The switch {} also stands in {}, {}. Each thing needs its own.", index,
                                              owner->second.file, owner->second.path));
        }
    };
    // The two checks are independent: a switch can be declared and still be shared, or be
    // undeclared and have one owner. Both can report the same place.
    const auto require = [&](int index, const Place& place) {
        declared.RequireFileSwitch(index, place);
        own(index, place);
    };
    const auto requireBoth = [&](const auto& row, const Place& place) {
        require(row.ObtainSaveIndex, place / "ObtainSaveIndex");
        require(row.ReadSaveIndex, place / "ReadSaveIndex");
    };
    for (const auto& [row, place] : content.All<DataSubjectRow>()) {
        requireBoth(row, place);
    }
    for (const auto& [row, place] : content.All<DataSubjectInfoRow>()) {
        requireBoth(row, place);
    }
    for (const auto& [row, place] : content.All<DataFactCombinationRow>()) {
        require(row.SaveIndex, place / "SaveIndex");
    }
    for (const auto& [row, place] : content.All<DataDiagramRow>()) {
        require(row.SaveIndex, place / "SaveIndex");
        require(row.SaveIndex2, place / "SaveIndex2");
    }
    // Items go through own alone, so this rule does not ask for their index to be declared as a
    // file switch.
    for (const auto& [item, place] : content.Labelled<Item::AssetItem>("InventoryItems")) {
        own(item.Index(), place / "m_index");
    }
}

CONTENT_RULE(DiagramsHaveOneRoot) {
    std::map<std::string, std::string> roots;
    for (const auto& [subject, place] : content.All<DataSubjectRow>()) {
        // The parent is looked up among the subjects of all tables, not just those of the same
        // file or diagram.
        if (!subject.IsRoot() && !RowWithId<DataSubjectRow>(content, subject.Parent)) {
            content.Report(place / "Parent", fmt::format("There is no subject \"{}\".", subject.Parent));
        }
        // Roots alone reach try_emplace, thanks to the order of the &&. With the roots "sea" and
        // "sky" in the diagram "sea", the first is stored, the second fails to insert, and roots
        // still holds "sea" for the message.
        if (subject.IsRoot() && !roots.try_emplace(subject.DiagramId, subject.Id).second) {
            content.Report(place, fmt::format("It needs a \"Parent\": the diagram \"{}\" begins with \"{}\" already.",
                                              subject.DiagramId, roots[subject.DiagramId]));
        }
    }
}

CONTENT_RULE(OnlyMediumChildrenOfACasesRootTakeFacts) {
    for (const auto& [fact, place] : content.All<DataFactCombinationRow>()) {
        // The chain goes from the fact to its subject, to that subject's parent and to the
        // parent's diagram. A missing link makes all later ones null, so the test of diagram below
        // covers each of them and has to come first: a diagram that is not null proves that
        // subject and parent may be dereferenced.
        const auto* const subject = RowWithId<DataSubjectRow>(content, fact.SubjectId);
        const auto* const parent = subject ? RowWithId<DataSubjectRow>(content, subject->Parent) : nullptr;
        const auto* const diagram = parent ? RowWithId<DataDiagramRow>(content, parent->DiagramId) : nullptr;
        if (!diagram || diagram->Type != DiagramType::Case || !parent->IsRoot() ||
            subject->DisplaySize != SubjectDisplaySize::Medium) {
            content.Report(place / "SubjectId",
                           "Only some subjects take facts: those with the \"DisplaySize\" Medium whose parent is the "
                           "root of a diagram with the \"Type\" Case.");
        }
        // The count runs over the facts of all tables that share the subject, the fact itself
        // included, so 1 means that no other fact has this priority.
        const auto hasPriority = [&](int priority) {
            return std::ranges::count_if(content.All<DataFactCombinationRow>(), [&](const auto& other) {
                return other.value.SubjectId == fact.SubjectId && other.value.Priority == priority;
            });
        };
        // A priority has to be unique and, above 0, to follow one that exists. With 0, 1 and 3 the
        // fact numbered 3 is reported, because nobody has 2; with 0 and 0 both facts are.
        if (hasPriority(fact.Priority) != 1 || (fact.Priority != 0 && hasPriority(fact.Priority - 1) == 0)) {
            content.Report(place / "Priority", "The facts of a subject are numbered 0, 1, 2 and so on.");
        }
    }
}

// One window whose box supports the group is enough. A window without a controller counts as
// showing nothing, and without any window the answer is false for every item.
bool IsInTheBoxOfFacts(const Content& content, const Item::AssetItem& item) {
    return std::ranges::any_of(content.All<UI::InfoMenu::ProbeLogWindow>(), [&](const auto& window) {
        const auto& box =
            FieldOf<Host::Ref<Inventory::InventoryMenuObjectController>>(window.value, "m_inventoryController");
        return box && box->IsSupportItemGroup(item.Group());
    });
}

CONTENT_RULE(FactsHaveAnItemAModelAndAMessage) {
    for (const auto& [fact, place] : content.All<DataFactCombinationRow>()) {
        const auto* const item = Find<Item::AssetItem>(content, [&](const auto& each) { return each.Id() == fact.Id; });
        const auto model = item ? content.Asset<Host::SceneObject>(item->AssetKey().key) : nullptr;
        // The else branch below dereferences item without a test of its own. That holds because a
        // model is looked up just for an item that was found, so passing this condition proves
        // that item is not null.
        if (!model || !model->Get<FactItemInteractable>() || !model->Get<FactItemInfo>() ||
            !model->Get<FactItemEventSender>()) {
            content.Report(place / "Id", "No item with this id has a model like \"ProbeLog/Fact\".");
        } else if (!IsInTheBoxOfFacts(content, *item)) {
            content.Report(place / "Id",
                           "The log's box does not show the group of this item, so nobody can combine it.");
        }
        // The message is checked apart from the model, so one fact can get both reports. A row
        // with the right id but without a Sequence counts as no message.
        if (!Find<FactMessageSetting::FactSequence>(
                content, [&](const auto& each) { return each.Id == fact.Id && each.Sequence; })) {
            content.Report(place / "Id", "The fact has no message: the FactMessageSetting needs a row with this id.");
        }
    }
    for (const auto& [dispatcher, place] : content.All<ProbeLogMessageDispatcher>()) {
        const auto& player = FieldOf<Host::Ref<SequenceComponentScriptable>>(dispatcher, "m_sequence");
        if (!player || !FieldOf<bool>(*player, "m_bypassAnotherSequence")) {
            content.Report(place / "m_sequence",
                           "Without m_bypassAnotherSequence a message waits for the tutorial that waits for it.");
        }
    }
}

CONTENT_RULE(AGroupOfItemsHasOneBox) {
    std::set<std::string> labels;
    for (const auto& [box, place] : content.All<Inventory::InventoryMenuObjectController>()) {
        for (const auto& group : box.InventryMenuItemGroupList()) {
            // Groups are compared by label, so two assets with the same label count as one group.
            // Empty entries are skipped before the label is read.
            if (group && !labels.insert(group->Label()).second) {
                content.Report(place / "m_itemGroupList",
                               fmt::format("Another box lists \"{}\", and only one is refilled.", group->Label()));
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
