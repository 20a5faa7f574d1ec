// Passes when a dial stands at the right angle, give or take a few degrees and any number of whole cycles:
//
//     {"$type": "PuzzleCircularValidator", "m_interactable": "#dial", "m_correctDegree": 90}
#pragma once

#include "foundation/core/IHolder.h"
#include "game/devices/puzzle/checks/PuzzleValidatorBase.h"

namespace Fennic::Solvane::Interaction {
class CircularInteractable;
}

namespace Fennic::Solvane::Puzzle {

/// Judges a count of degrees. It reads its three holders anew each time.
class CycleDegreeValidator final : public Fennic::Module::Generic::IValidator<int> {
public:
    using Holder = std::shared_ptr<Fennic::Module::Generic::IHolder<int>>;

    static constexpr int LENGTH_DEGREE = 360;

    /// `cycle` is the number of turns after which the right angle comes again. Below 1, nothing passes.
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
    int m_allowedDegreeDelta = 5;  // to either side
    int m_cycle = 1;               // turns

    CycleDegreeValidator m_validator;
};

}  // namespace Fennic::Solvane::Puzzle
