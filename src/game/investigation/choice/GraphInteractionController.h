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

    /// Skips a table that the story lacks, and logs one that cannot be read. Of two sets with one id, that of the
    /// earlier table counts.
    Host::Task<> LoadSelectionSetAsync() override;

    /// Whether the set exists, and has more to offer than the end answer. An open choice stays as it is.
    bool HasValidSelection(int selectionIndex) override;

    /// Done within the call. A set that has nothing to offer opens nothing, and leaves -1 as the answer. So does an
    /// unknown set, which is logged.
    Host::Task<> RequestSelectionStartAsync(const Velin::BaseCommandSelection& command) override;

    /// Move between the first and the last shown answer, without wrapping.
    bool SelectAscend() override { return SelectIndex(CurrentSelection() + 1); }
    bool SelectDescend() override { return CurrentSelection() > _INDEX_START && SelectIndex(CurrentSelection() - 1); }

    /// Takes a display index, or 0.
    bool SelectIndex(int next) override;

    /// From a display index to a branch index; 0 beyond the shown answers. An index below 1 stays as it is.
    int ConvertSelectedIndex(int index) const override;

private:
    std::shared_ptr<ParamSelection> FindSelectionSet(int id) const;
    void MarkAsRead(int branchIndex) const;

    std::vector<Host::Ref<DataSelection>> m_selectionData;
    std::shared_ptr<SelectionDisplaySet> m_selectableData = std::make_shared<SelectionDisplaySet>(MAX_SELECTION);
    SelectionDisplaySet m_emptyCheckData{MAX_SELECTION};
};

}  // namespace Fennic::Solvane::UI::Selection
