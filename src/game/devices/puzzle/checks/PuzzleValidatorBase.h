// The base of validators. Each says whether one kind of puzzle is currently solved. It raises no events and stores no
// result; that is the task of a `PuzzleChecker`.
#pragma once

#include "foundation/core/IValidator.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Puzzle {

class PuzzleValidatorBase : public Host::Component, public Fennic::Module::Generic::IValidator<> {
    HOST_TYPE(PuzzleValidatorBase, Host::Component)
};

/// Passes when all its validators pass. It evaluates every one of them each time. Without validators it never passes.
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
