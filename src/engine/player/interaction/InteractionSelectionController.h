// The engine's own selection controller, which serves when the game brings none. It offers the sets of a
// `DataSelectionSet`, and applies the state setters of the face that the player chooses.
#pragma once

#include "engine/player/interaction/BaseInteractionSelectionController.h"

namespace Fennic::Velin {

class DataSelectionSet;
class ParamSelectionSet;

class InteractionSelectionController final : public BaseInteractionSelectionController {
public:
    InteractionSelectionController();

    /// A story without selections needs no table.
    Host::Task<> LoadSelectionSetAsync() override;

    /// Done within the call. Fails with `MissingKeyException`, and changes nothing, when there is no such set.
    Host::Task<> RequestSelectionStartAsync(const BaseCommandSelection& command) override;

    /// Empty before the first selection.
    std::shared_ptr<ParamSelectionSet> CurrentSelectionSet() const;

    /// Whether a selection is open and an answer is highlighted.
    bool IsAnySelecting() const override { return IsInFocus() && CurrentSelection() >= 0; }

    bool SelectAscend() override;
    bool SelectDescend() override;
    bool SelectIndex(int index) override;

    /// For a pointer that comes to an answer and leaves it. Both do nothing unless a selection is open.
    void SetSelectionActive(int target);
    void SetSelectionDeactive(int target);

    /// Applies the state setters of that face of the current set, if it has one. Every completion does so.
    void SetStateFromSelectionSet(int result);

private:
    Host::Ref<DataSelectionSet> _selectionSetData;
};

}  // namespace Fennic::Velin
