/*
 * Compares a dial's angle with the correct one on a circle of whole cycles, so the shorter way
 * round counts.
 */
#include "game/devices/puzzle/checks/PuzzleCircularValidator.h"

#include "game/interaction/controls/CircularInteractable.h"

namespace Fennic::Solvane::Puzzle {
namespace {

// Captures the field by reference, so values set after construction are seen. The field must
// outlive the holder.
CycleDegreeValidator::Holder HolderOf(const int& field) {
    return Fennic::Module::Generic::Holder::Create([&field] { return field; });
}

}  // namespace

CycleDegreeValidator::CycleDegreeValidator(Holder correctDegree, Holder allowedDegreeDelta, Holder cycle)
    : m_correctDegreeHolder(std::move(correctDegree)),
      m_allowedDegreeDelta(std::move(allowedDegreeDelta)),
      m_cycleHolder(std::move(cycle)) {}

bool CycleDegreeValidator::Validate(int degree) {
    const std::int64_t period = std::int64_t{m_cycleHolder->Value()} * LENGTH_DEGREE;
    if (period <= 0) {
        return false;
    }
    const std::int64_t allowed = std::abs(std::int64_t{m_allowedDegreeDelta->Value()});
    // With 90 correct, a tolerance of 5 and one cycle, 807 gives 717 % 360 = 357. The shorter way
    // is 360 - 357 = 3, so it passes.
    const std::int64_t difference = std::abs((std::int64_t{degree} - m_correctDegreeHolder->Value()) % period);
    return std::min(difference, period - difference) <= allowed;
}

PuzzleCircularValidator::PuzzleCircularValidator()
    : m_validator(HolderOf(m_correctDegree), HolderOf(m_allowedDegreeDelta), HolderOf(m_cycle)) {}

bool PuzzleCircularValidator::Validate() {
    return m_validator.Validate(m_interactable->Value());
}

}  // namespace Fennic::Solvane::Puzzle
