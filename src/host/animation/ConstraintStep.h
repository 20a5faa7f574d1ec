// Applies all constraints once a frame. A constraint runs after those that move its sources. Part of the running host.
#pragma once

#include "host/base/HostPart.h"
#include "host/frame/Subscription.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Host {

class Constraint;

class ConstraintStep : public HostPart<ConstraintStep> {
public:
    /// Hooks into the running frame loop.
    ConstraintStep();

    void Add(Constraint& constraint);
    void Remove(Constraint& constraint);

private:
    void Run();

    std::vector<Constraint*> m_constraints;
    Subscription m_hook;
};

}  // namespace Host
