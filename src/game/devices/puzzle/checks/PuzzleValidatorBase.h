// A validator says whether one kind of puzzle is in its solved arrangement right now. It raises no event and remembers
// nothing: judging is up to a `PuzzleChecker`.
#pragma once

#include "foundation/core/IValidator.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Puzzle {

class PuzzleValidatorBase : public Host::Component, public Fennic::Module::Generic::IValidator<> {
    HOST_TYPE(PuzzleValidatorBase, Host::Component)
};

/// Passes when all its validators do, each of which is asked every time. Without any it never passes.
class PuzzleCompositeAllValidator final : public PuzzleValidatorBase {
    HOST_TYPE(PuzzleCompositeAllValidator, PuzzleValidatorBase, HOST_FIELD(m_validators))

public:
    bool Validate() override {
        return Fennic::Module::Generic::CompositeAllValidator({m_validators.begin(), m_validators.end()}).Validate();
    }

private:
    std::vector<Host::Ref<PuzzleValidatorBase>> m_validators;
};

}  // namespace Fennic::Solvane::Puzzle
