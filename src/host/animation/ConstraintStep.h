// Runs all constraints once a frame, in an order in which each finds its sources where they will stay. Part of the
// running host.
#pragma once

#include "host/frame/Subscription.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Host {

class Constraint;

class ConstraintStep {
public:
    /// Hooks into the running frame loop.
    ConstraintStep();
    ConstraintStep(const ConstraintStep&) = delete;
    ConstraintStep& operator=(const ConstraintStep&) = delete;
    ~ConstraintStep();

    /// The one of the running host; an error when there is none.
    static ConstraintStep& Running();

    void Add(Constraint& constraint);
    void Remove(Constraint& constraint);

private:
    void Run();

    std::vector<Constraint*> m_constraints;
    Subscription m_hook;
};

}  // namespace Host
