// Collects the keys that the player enters, and passes when they are the solution, in its order:
//
//     "m_triggerEvent": [{"to": "#code", "call": "PushAndCheck", "with": "Lighthouse/Key3"},
//                        {"to": "#code", "call": "Redraw"}]
//
// Every key is judged, so the checker's failure comes at each key before the last. Never wire `Reset` to it: give the
// keypad a key that clears it.
#pragma once

#include "game/devices/puzzle/checks/IPuzzleElement.h"
#include "game/devices/puzzle/checks/PuzzleValidatorBase.h"

namespace Fennic::Solvane::Puzzle {

class PuzzleChecker;

/// A bounded list of entries and the solution that they have to equal. Both lists are the owner's, and outlive it.
template <class T>
class OrderValidatableList {
public:
    OrderValidatableList(const std::vector<T>& correctElements, std::vector<T>& stackedElements,
                         std::shared_ptr<Fennic::Module::Generic::IHolder<int>> stackedElementMax)
        : m_correctElementList(correctElements),
          m_stackedElementList(stackedElements),
          m_stackedElementMaxHolder(std::move(stackedElementMax)) {}

    /// A full list ignores the element.
    void Push(T element) {
        if (std::ssize(m_stackedElementList) < m_stackedElementMaxHolder->Value()) {
            m_stackedElementList.push_back(std::move(element));
        }
    }

    /// Takes the last entry back, if there is one.
    void Pop() {
        if (!m_stackedElementList.empty()) {
            m_stackedElementList.pop_back();
        }
    }

    void Reset() { m_stackedElementList.clear(); }
    bool Validate() const { return m_stackedElementList == m_correctElementList; }

private:
    const std::vector<T>& m_correctElementList;
    std::vector<T>& m_stackedElementList;
    std::shared_ptr<Fennic::Module::Generic::IHolder<int>> m_stackedElementMaxHolder;
};

class PuzzleListOrderValidator final : public PuzzleValidatorBase, public IPuzzleElementListHolder {
    HOST_TYPE(PuzzleListOrderValidator, PuzzleValidatorBase, HOST_FIELD(m_correctPartList),
              HOST_FIELD(m_stackedPartMax), HOST_FIELD(m_puzzleChecker), HOST_OPERATION(Push),
              HOST_OPERATION(PushAndCheck), HOST_OPERATION(Pop), HOST_OPERATION(Reset))

public:
    using Element = Host::Ref<ScriptableObjectPuzzleElement>;

    PuzzleListOrderValidator();

    void Push(const Element& element) { m_impl.Push(element); }
    /// Also lets the checker judge, if there is one. Does nothing once that has cleared the puzzle.
    void PushAndCheck(const Element& element);
    void Pop() { m_impl.Pop(); }
    void Reset() { m_impl.Reset(); }

    bool Validate() override { return m_impl.Validate(); }

    /// What has been entered so far.
    std::vector<Host::Ref<IPuzzleElement>> Value() const override {
        return {m_stackedPartList.begin(), m_stackedPartList.end()};
    }

private:
    std::vector<Element> m_correctPartList;
    int m_stackedPartMax = 4;  // further keys are ignored
    Host::Ref<PuzzleChecker> m_puzzleChecker;

    std::vector<Element> m_stackedPartList;
    OrderValidatableList<Element> m_impl;
};

}  // namespace Fennic::Solvane::Puzzle
