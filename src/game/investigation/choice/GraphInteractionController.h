// The game's selection controller. It offers the sets of the choice tables, turns the panel that the player picks into
// the label at which the sequence goes on, and marks his answer as read. `UISelectionController` shows its choices.
//
// Two numbers name an answer, and both count from 1, with 0 for no answer:
// - the display index is its place among the shown answers. `CurrentSelection()` and the stored result are such;
// - the branch index is its place among all answers of the set. `LastInteractedIndex()` is one.
#pragma once

#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "game/investigation/choice/SelectionDisplaySet.h"

#include <string_view>

namespace Fennic::Solvane::UI::Selection {

class GraphInteractionController final : public Velin::BaseInteractionSelectionController {
public:
    /// The name of each chapter's table, below "Velin/Tables/".
    static constexpr std::string_view ADDRESS_SELECTION_DATA = "SelectionCh{:02}";
    static constexpr int START_CHAPTER = 1;
    static constexpr int CHAPTERS = 3;

    static constexpr int MAX_SELECTION = 4;  // answers that are shown at once
    static constexpr int DEFAULT_INDEX = 0;  // no answer

    GraphInteractionController();

    /// Skips a table that the story lacks, and logs one that cannot be read. If two tables have a set with the same id,
    /// the set of the earlier table is used.
    Host::Task<> LoadSelectionSetAsync() override;

    /// Whether the set exists, and has more to offer than the end answer. An open choice stays as it is.
    bool HasValidSelection(int selectionIndex) override;

    /// Opens the choice, and completes at once. If the set has nothing to offer, nothing opens and
    /// `LastInteractedIndex()` is -1. The same holds for an unknown set, which is also logged.
    Host::Task<> RequestSelectionStartAsync(const Velin::BaseCommandSelection& command) override;

    /// Move between the first and the last shown answer, without wrapping.
    bool SelectAscend() override { return SelectIndex(CurrentSelection() + 1); }
    bool SelectDescend() override { return CurrentSelection() > _INDEX_START && SelectIndex(CurrentSelection() - 1); }

    /// Selects the answer with this display index, or none for 0. Returns false if there is no such answer.
    bool SelectIndex(int next) override;

    /// Converts a display index to a branch index. Returns 0 for an index beyond the shown answers, and an index below
    /// 1 unchanged.
    int ConvertSelectedIndex(int index) const override;

private:
    std::shared_ptr<ParamSelection> FindSelectionSet(int id) const;
    void MarkAsRead(int branchIndex) const;

    std::vector<Host::Ref<DataSelection>> m_selectionData;
    std::shared_ptr<SelectionDisplaySet> m_selectableData = std::make_shared<SelectionDisplaySet>(MAX_SELECTION);
    SelectionDisplaySet m_emptyCheckData{MAX_SELECTION};
};

}  // namespace Fennic::Solvane::UI::Selection
