/*
 * Loads the chapters' choice tables, reduces a requested set to the answers that can be offered
 * now, and opens it if that leaves a real choice. Starting a choice refills `m_selectableData`;
 * selecting, converting and marking as read then all work on that list. Each entry's LabelIndex
 * links its place on display to its place in the full set. The tables must be loaded first, or no
 * set is found.
 */
#include "game/investigation/choice/GraphInteractionController.h"

#include "engine/commands/flow/BaseCommandSelection.h"
#include "engine/core/data/OptionalTable.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Log.h"

namespace Fennic::Solvane::UI::Selection {
namespace {

bool IsWorthAsking(const SelectionDisplaySet& shown) {
    return !shown.HasNoValidAnswer() && !shown.IsOnlyEndSelection();
}

}  // namespace

GraphInteractionController::GraphInteractionController() {
    // The base gets the shared object once. Setup later refills it in place, so the current set
    // needs no new assignment for each choice.
    SetCurrentSet(m_selectableData);
    // A completion without an answer brings 0, which marks nothing, since LabelIndex + 1 is at
    // least 1.
    SelectionCompletedAsObservable().Subscribe([this](int branchIndex) { MarkAsRead(branchIndex); }).AddTo(this);
}

// ---- The tables ----

Host::Task<> GraphInteractionController::LoadSelectionSetAsync() {
    m_selectionData.clear();
    for (int chapter = START_CHAPTER; chapter < START_CHAPTER + CHAPTERS; ++chapter) {
        const std::string address = Velin::VelinAddress::GetAddressTable(fmt::format(ADDRESS_SELECTION_DATA, chapter));
        try {
            m_selectionData.push_back(co_await Velin::LoadOptionalTableAsync<DataSelection>(address));
        } catch (const Host::CancelledException&) {
            // Passed on before the general handler can see it, so that a cancelled load stops here
            // instead of being logged as a missing table and going on to the next chapter.
            throw;
        } catch (const Host::Exception& failure) {
            Host::Log::Error(fmt::format("The choices of \"{}\" are missing. {}", address, failure.what()));
        }
    }
}

std::shared_ptr<ParamSelection> GraphInteractionController::FindSelectionSet(int id) const {
    for (const auto& table : m_selectionData) {
        if (auto set = table->GetSelectionSet(id)) {
            return set;
        }
    }
    return nullptr;
}

bool GraphInteractionController::HasValidSelection(int selectionIndex) {
    const auto set = FindSelectionSet(selectionIndex);
    if (!set) {
        return false;
    }
    // Uses a list of its own, because Setup on `m_selectableData` would replace the answers of an
    // open choice.
    m_emptyCheckData.Setup(*set);
    return IsWorthAsking(m_emptyCheckData);
}

// ---- A choice ----

Host::Task<> GraphInteractionController::RequestSelectionStartAsync(const Velin::BaseCommandSelection& command) {
    if (IsInFocus()) {
        co_return;
    }
    SetSelectionSetIndex(command.SelectionSetIndex);
    // Reset before the lookup, so that the early return below cannot leave the previous choice's
    // answer behind.
    SetLastInteractedIndex(-1);
    const auto set = FindSelectionSet(command.SelectionSetIndex);
    if (!set) {
        Host::Log::Error(fmt::format("There is no selection set {}.", command.SelectionSetIndex));
        co_return;
    }
    SetCurrentSelection(DEFAULT_INDEX);
    m_selectableData->Setup(*set);
    if (IsWorthAsking(*m_selectableData)) {
        OpenSelection(command);
    }
}

bool GraphInteractionController::SelectIndex(int next) {
    // The count itself is allowed because display indices start at 1: with three answers shown, 0
    // to 3 pass and 4 is refused.
    if (next < DEFAULT_INDEX || next > m_selectableData->AnswerCount()) {
        return false;
    }
    SetCurrentSelection(next);
    return true;
}

int GraphInteractionController::ConvertSelectedIndex(int index) const {
    if (index < _INDEX_START) {
        return index;
    }
    const auto& answers = m_selectableData->Answers();
    // If the second of three answers is hidden, the list holds LabelIndex 0 and 2. Display index 2
    // then reads entry 1 and gives branch index 3, while display index 3 gives 0.
    return index <= std::ssize(answers) ? answers[index - 1].LabelIndex + 1 : DEFAULT_INDEX;
}

void GraphInteractionController::MarkAsRead(int branchIndex) const {
    for (const auto& [answer, labelIndex] : m_selectableData->Answers()) {
        if (labelIndex + 1 == branchIndex) {
            Velin::VelinManager::States()->SetFileSelectionReadSwitch(answer.TextID(), true);
        }
    }
}

}  // namespace Fennic::Solvane::UI::Selection
