// The engine's own selection controller, used when the game does not bind one. It offers the sets of a
// `DataSelectionSet`, and applies the state setters of the face that the player chooses.
#pragma once

#include "engine/player/interaction/BaseInteractionSelectionController.h"

namespace Fennic::Velin {

class DataSelectionSet;
class ParamSelectionSet;

class InteractionSelectionController final : public BaseInteractionSelectionController {
public:
    InteractionSelectionController();

    /// Loads the `DataSelectionSet`. A story without selections needs no such table.
    Host::Task<> LoadSelectionSetAsync() override;

    /// Finishes within the call. Fails with `MissingKeyException` and changes nothing when there is no such set.
    Host::Task<> RequestSelectionStartAsync(const BaseCommandSelection& command) override;

    /// The open selection set, or the last one that was open. Empty before the first selection.
    std::shared_ptr<ParamSelectionSet> CurrentSelectionSet() const;

    /// Whether a selection is open and an answer is highlighted.
    bool IsAnySelecting() const override { return IsInFocus() && CurrentSelection() >= 0; }

    bool SelectAscend() override;
    bool SelectDescend() override;
    bool SelectIndex(int index) override;

    /// Call these when a pointer enters and leaves an answer. They do nothing unless a selection is open.
    void SetSelectionActive(int target);
    void SetSelectionDeactive(int target);

    /// Applies the state setters of the face with index `result` in the current set, if there is one. Called whenever a
    /// selection completes.
    void SetStateFromSelectionSet(int result);

private:
    Host::Ref<DataSelectionSet> _selectionSetData;
};

}  // namespace Fennic::Velin
