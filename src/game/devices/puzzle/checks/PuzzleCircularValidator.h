// Passes when a dial is at the correct angle, within a tolerance in degrees and after any number of whole cycles:
//
//     {"$type": "PuzzleCircularValidator", "m_interactable": "#dial", "m_correctDegree": 90}
#pragma once

#include "foundation/core/IHolder.h"
#include "game/devices/puzzle/checks/PuzzleValidatorBase.h"

namespace Fennic::Solvane::Interaction {
class CircularInteractable;
}

namespace Fennic::Solvane::Puzzle {

/// Checks an angle that is counted past whole turns. It reads its three holders at each check.
class CycleDegreeValidator final : public Fennic::Module::Generic::IValidator<int> {
public:
    using Holder = std::shared_ptr<Fennic::Module::Generic::IHolder<int>>;

    static constexpr int LENGTH_DEGREE = 360;

    /// `cycle` is the number of turns after which the correct angle repeats. Below 1, no angle passes.
    CycleDegreeValidator(Holder correctDegree, Holder allowedDegreeDelta, Holder cycle);

    bool Validate(int degree) override;

private:
    Holder m_correctDegreeHolder;
    Holder m_allowedDegreeDelta;
    Holder m_cycleHolder;
};

class PuzzleCircularValidator final : public PuzzleValidatorBase {
    HOST_TYPE(PuzzleCircularValidator, PuzzleValidatorBase, HOST_FIELD(m_interactable), HOST_FIELD(m_correctDegree),
              HOST_FIELD(m_allowedDegreeDelta), HOST_FIELD(m_cycle))

public:
    PuzzleCircularValidator();

    bool Validate() override;

private:
    Host::Ref<Interaction::CircularInteractable> m_interactable;
    int m_correctDegree = 0;
    int m_allowedDegreeDelta = 5;  // degrees to either side
    int m_cycle = 1;               // turns after which the correct angle repeats

    CycleDegreeValidator m_validator;
};

}  // namespace Fennic::Solvane::Puzzle
