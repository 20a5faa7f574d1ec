// Collects the keys that the player enters, and passes when they match the solution in the same order:
//
//     "m_triggerEvent": [{"to": "#code", "call": "PushAndCheck", "with": "Lighthouse/Key3"},
//                        {"to": "#code", "call": "Redraw"}]
//
// `PushAndCheck` checks after every key, so the checker's failure event comes at each key before the last. Do not wire
// `Reset` to that event; give the keypad a key that clears it instead.
#pragma once

#include "game/devices/puzzle/checks/IPuzzleElement.h"
#include "game/devices/puzzle/checks/PuzzleValidatorBase.h"

namespace Fennic::Solvane::Puzzle {

class PuzzleChecker;

/// Compares a list of limited length with the solution. Both lists belong to the owner and have to outlive this object.
template <class T>
class OrderValidatableList {
public:
    OrderValidatableList(const std::vector<T>& correctElements, std::vector<T>& stackedElements,
                         std::shared_ptr<Fennic::Module::Generic::IHolder<int>> stackedElementMax)
        : m_correctElementList(correctElements),
          m_stackedElementList(stackedElements),
          m_stackedElementMaxHolder(std::move(stackedElementMax)) {}

    /// Appends the element, unless the list is full.
    void Push(T element) {
        if (std::ssize(m_stackedElementList) < m_stackedElementMaxHolder->Value()) {
            m_stackedElementList.push_back(std::move(element));
        }
    }

    /// Removes the last entry, if there is one.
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
    /// Adds the key and makes the checker, if there is one, check the puzzle. Does nothing once the puzzle is cleared.
    void PushAndCheck(const Element& element);
    void Pop() { m_impl.Pop(); }
    void Reset() { m_impl.Reset(); }

    bool Validate() override { return m_impl.Validate(); }

    /// The keys that have been entered so far.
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
