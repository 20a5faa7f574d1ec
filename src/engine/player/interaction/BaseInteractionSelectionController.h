// What a selection command, the choice UI and the save file agree on. The command starts a selection and waits; the UI
// moves the highlight and confirms it:
//
//     const auto& selection = VelinManager::Interaction()->Selection();
//     selection->SelectIndex(2);
//     selection->RequestSelectionCompleteWithCurrent();
//
// Answers count from 1; a hard skip answers 0. The game brings its own controller by binding an
// `IFactory<BaseInteractionSelectionController>` in the permanent scene. That factory keeps what it has made.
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

    /// Loads what the controller offers. The engine calls it once at its start, and is busy meanwhile.
    virtual Host::Task<> LoadSelectionSetAsync() = 0;

    /// Whether the set with this index has anything to offer now.
    virtual bool HasValidSelection(int /*selectionIndex*/) { return true; }

    /// Offers the set that the command names. Does nothing while another selection is open.
    virtual Host::Task<> RequestSelectionStartAsync(const BaseCommandSelection& command) = 0;

    /// The command of each selection that starts. Listeners must not keep the pointer.
    Host::Observable<const BaseCommandSelection*> SelectionStartedAsObservable() const { return m_subjectStarted; }

    /// The set that is offered, or was the last. Its index is also the key of the answer in the save file.
    const std::shared_ptr<BaseParamSelectionSet>& CurrentSet() const { return m_currentSet; }
    int SelectionSetIndex() const { return m_selectionSetIndex; }

    // ---- The highlight ----

    virtual bool IsAnySelecting() const { return IsInFocus(); }

    /// The highlighted answer; -1 for none. The stream gives its changes only.
    int CurrentSelection() const { return m_reactiveCurrentSelection.Value(); }
    Host::Observable<int> CurrentSelectionChangedAsObservable() const {
        return m_reactiveCurrentSelection.SkipCurrent();
    }

    /// Highlight the next, the previous or a given answer. They return false when there is no such answer.
    virtual bool SelectAscend() = 0;
    virtual bool SelectDescend() = 0;
    virtual bool SelectIndex(int index) = 0;

    // ---- Answering ----

    /// Closes the open selection, and stores `result` in the save file unless it is negative. Does nothing when none is
    /// open.
    virtual void RequestSelectionComplete(int result);
    virtual void RequestSelectionCompleteWithCurrent() { RequestSelectionComplete(CurrentSelection()); }

    /// Answers `_INDEX_SKIP`. It is stored only when a selection is open.
    virtual void RequestSelectionInHardSkip();

    /// Turns a result into the `LastInteractedIndex()` by which the sequence branches.
    virtual int ConvertSelectedIndex(int index) const { return index; }

    /// `LastInteractedIndex()` at the end of each selection: -1 after a negative result.
    Host::Observable<int> SelectionCompletedAsObservable() const { return m_subjectCompleted; }

    void OnProcessHardSkip() final { RequestSelectionInHardSkip(); }
    void OnVelinStart() override;
    void OnVelinClose() override;

protected:
    BaseInteractionSelectionController() = default;

    void SetCurrentSet(std::shared_ptr<BaseParamSelectionSet> set) { m_currentSet = std::move(set); }
    void SetSelectionSetIndex(int index) { m_selectionSetIndex = index; }
    void SetCurrentSelection(int index) { m_reactiveCurrentSelection.Set(index); }

    /// The last step of a start: forgets the last answer, takes the focus, and tells the listeners.
    void OpenSelection(const BaseCommandSelection& command);

private:
    std::shared_ptr<BaseParamSelectionSet> m_currentSet;
    int m_selectionSetIndex = 0;
    Host::ReactiveValue<int> m_reactiveCurrentSelection;
    Host::Subject<const BaseCommandSelection*> m_subjectStarted;
    Host::Subject<int> m_subjectCompleted;
};

}  // namespace Fennic::Velin
