/*
 * Lets the player pick one answer out of a set and turns the pick into changes of the story's
 * state. A request looks up a set in the loaded table and opens it with the start index
 * highlighted; the highlight then moves by steps, by index or by pointer. When the selection
 * completes, the chosen face's setters write switches and variables. The table must be loaded
 * before the first request.
 */
#include "engine/player/interaction/InteractionSelectionController.h"

#include "engine/commands/flow/BaseCommandSelection.h"
#include "engine/core/data/OptionalTable.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/values/VelinOperand.h"
#include "engine/player/interaction/DataSelectionSet.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Velin {
namespace {

void Apply(const ParamSelectionStateSetter& setter) {
    VelinStateController& states = *VelinManager::States();
    if (setter.TargetType == StateParameterType::Switch) {
        states.SetFileSwitch(setter.TargetIndex, setter.FactorValue != 0);
        return;
    }
    int value = states.GetFileVariable(setter.TargetIndex);
    // Operators that come after `Power` in the enum leave the value alone, and it is written back
    // as it was read. For the others the stored value is the first operand.
    if (setter.VariableOperand <= OperandType::Power) {
        value = VelinOperand::Calculate(value, setter.FactorValue, setter.VariableOperand);
    }
    states.SetFileVariable(setter.TargetIndex, value);
}

}  // namespace

// Subscribes before all others, so that they find the switches and variables that the answer sets.
InteractionSelectionController::InteractionSelectionController() {
    SelectionCompletedAsObservable().Subscribe([this](int result) { SetStateFromSelectionSet(result); }).AddTo(this);
}

Host::Task<> InteractionSelectionController::LoadSelectionSetAsync() {
    _selectionSetData = co_await LoadOptionalTableAsync<DataSelectionSet>(VelinAddress::GetAddressSelectionSet());
    _selectionSetData->MakeDictionary();
}

Host::Task<> InteractionSelectionController::RequestSelectionStartAsync(const BaseCommandSelection& command) {
    if (IsInFocus()) {
        co_return;
    }
    const int index = command.SelectionSetIndex;
    // A table that is not loaded and an unknown index both leave `set` empty, so both end in the
    // same exception.
    const auto set = _selectionSetData ? _selectionSetData->DictParams().Find(index) : nullptr;
    if (!set) {
        throw Host::MissingKeyException(fmt::format("There is no selection set {}.", index));
    }
    set->DictFaces();  // refuses a faulty set while nothing has changed yet

    SetSelectionSetIndex(index);
    SetCurrentSet(set);
    SetCurrentSelection(_INDEX_START);
    OpenSelection(command);
}

std::shared_ptr<ParamSelectionSet> InteractionSelectionController::CurrentSelectionSet() const {
    return std::dynamic_pointer_cast<ParamSelectionSet>(CurrentSet());
}

// ---- The highlight ----

bool InteractionSelectionController::SelectAscend() {
    return SelectIndex(CurrentSelection() + 1);
}

bool InteractionSelectionController::SelectDescend() {
    return SelectIndex(CurrentSelection() - 1);
}

bool InteractionSelectionController::SelectIndex(int index) {
    const auto set = CurrentSelectionSet();
    // Faces are looked up by index, so a gap stops the stepping: with faces 1, 2 and 4, going up
    // from 2 tries 3, fails and leaves 2 highlighted.
    if (index < _INDEX_START || !set || !set->DictFaces().Find(index)) {
        return false;
    }
    SetCurrentSelection(index);
    return true;
}

void InteractionSelectionController::SetSelectionActive(int target) {
    if (IsInFocus()) {
        SetCurrentSelection(target);
    }
}

void InteractionSelectionController::SetSelectionDeactive(int target) {
    // A pointer that moves from answer 1 to answer 2 may enter 2 before it leaves 1. The
    // comparison keeps 2 highlighted then.
    if (IsInFocus() && CurrentSelection() == target) {
        SetCurrentSelection(-1);
    }
}

// ---- The answer ----

void InteractionSelectionController::SetStateFromSelectionSet(int result) {
    const auto set = CurrentSelectionSet();
    if (const auto face = set ? set->DictFaces().Find(result) : nullptr) {
        std::ranges::for_each(face->StateSetters, Apply);
    }
}

}  // namespace Fennic::Velin
