/*
 * Joins key entry to checking, so that one scene call does both until the puzzle is cleared.
 */
#include "game/devices/puzzle/checks/PuzzleListOrderValidator.h"

#include "game/devices/puzzle/checks/PuzzleChecker.h"

namespace Fennic::Solvane::Puzzle {

PuzzleListOrderValidator::PuzzleListOrderValidator()
    : m_impl(m_correctPartList, m_stackedPartList,
             Fennic::Module::Generic::Holder::Create([this] { return m_stackedPartMax; })) {}

void PuzzleListOrderValidator::PushAndCheck(const Element& element) {
    if (m_puzzleChecker && m_puzzleChecker->IsCleared()) {
        return;
    }
    // A key beyond the limit is dropped here, but the check below still runs.
    Push(element);
    if (m_puzzleChecker) {
        m_puzzleChecker->Check();
    }
}

}  // namespace Fennic::Solvane::Puzzle
