// The base of controllers that let the player choose one of several answers. A command starts the selection and waits;
// the choice UI moves the highlight and confirms it:
//
//     const auto& selection = VelinManager::Interaction()->Selection();
//     selection->SelectIndex(2);
//     selection->RequestSelectionCompleteWithCurrent();
//
// Answers count from 1; a hard skip answers 0. The game brings its own controller by binding an
// `IFactory<BaseInteractionSelectionController>` in the permanent scene. That factory owns the controllers that it
// creates.
#pragma once

#include "engine/player/interaction/BaseInteractionController.h"

#include <memory>

namespace Fennic::Velin {

class BaseCommandSelection;
class BaseParamSelectionSet;

class BaseInteractionSelectionController : public BaseInteractionController {
public:
    /// The answer of a hard skip, and the first real answer.
    static constexpr int _INDEX_SKIP = 0;
    static constexpr int _INDEX_START = 1;

    // ---- Starting ----

    /// Loads the selection sets. The engine calls this once when it starts, and is busy until it has finished.
    virtual Host::Task<> LoadSelectionSetAsync() = 0;

    /// Whether the set with this index has any answer to offer now.
    virtual bool HasValidSelection(int /*selectionIndex*/) { return true; }

    /// Opens the selection set that the command names. Does nothing while another selection is open.
    virtual Host::Task<> RequestSelectionStartAsync(const BaseCommandSelection& command) = 0;

    /// Publishes the command of each selection that starts. Listeners must not keep the pointer.
    Host::Observable<const BaseCommandSelection*> SelectionStartedAsObservable() const { return m_subjectStarted; }

    /// The open selection set, or the last one that was open. The answer is saved under its index.
    const std::shared_ptr<BaseParamSelectionSet>& CurrentSet() const { return m_currentSet; }
    int SelectionSetIndex() const { return m_selectionSetIndex; }

    // ---- The highlight ----

    virtual bool IsAnySelecting() const { return IsInFocus(); }

    /// The highlighted answer; -1 for none. The stream publishes changes only, not the current value.
    int CurrentSelection() const { return m_reactiveCurrentSelection.Value(); }
    Host::Observable<int> CurrentSelectionChangedAsObservable() const {
        return m_reactiveCurrentSelection.SkipCurrent();
    }

    /// Highlight the next, the previous or a given answer. Return false when there is no such answer.
    virtual bool SelectAscend() = 0;
    virtual bool SelectDescend() = 0;
    virtual bool SelectIndex(int index) = 0;

    // ---- Answering ----

    /// Closes the open selection, and stores `result` in the save file unless it is negative. Does nothing when none is
    /// open.
    virtual void RequestSelectionComplete(int result);
    virtual void RequestSelectionCompleteWithCurrent() { RequestSelectionComplete(CurrentSelection()); }

    /// Gives the answer `_INDEX_SKIP`, which is saved only when a selection is open.
    virtual void RequestSelectionInHardSkip();

    /// Converts a result to the `LastInteractedIndex()` by which the sequence branches.
    virtual int ConvertSelectedIndex(int index) const { return index; }

    /// Publishes `LastInteractedIndex()` at the end of each selection: -1 after a negative result.
    Host::Observable<int> SelectionCompletedAsObservable() const { return m_subjectCompleted; }

    void OnProcessHardSkip() final { RequestSelectionInHardSkip(); }
    void OnVelinStart() override;
    void OnVelinClose() override;

protected:
    BaseInteractionSelectionController() = default;

    void SetCurrentSet(std::shared_ptr<BaseParamSelectionSet> set) { m_currentSet = std::move(set); }
    void SetSelectionSetIndex(int index) { m_selectionSetIndex = index; }
    void SetCurrentSelection(int index) { m_reactiveCurrentSelection.Set(index); }

    /// Clears the last answer, takes the focus, and tells the listeners. Derived classes call this last when a
    /// selection starts.
    void OpenSelection(const BaseCommandSelection& command);

private:
    std::shared_ptr<BaseParamSelectionSet> m_currentSet;
    int m_selectionSetIndex = 0;
    Host::ReactiveValue<int> m_reactiveCurrentSelection;
    Host::Subject<const BaseCommandSelection*> m_subjectStarted;
    Host::Subject<int> m_subjectCompleted;
};

}  // namespace Fennic::Velin
