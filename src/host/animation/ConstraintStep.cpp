#include "host/animation/ConstraintStep.h"

#include "host/animation/Constraints.h"
#include "host/frame/FrameLoop.h"

#include <unordered_map>

namespace Host {
namespace {

/// One frame's work.
class Round {
public:
    explicit Round(const std::vector<Constraint*>& constraints) {
        for (Constraint* const constraint : constraints) {
            m_open[constraint->Place()].push_back(constraint);
        }
    }

    /// Puts a place, after all above it, to where it will stay in this frame.
    void Settle(const Ref<Transform>& place) {
        if (!place) {
            return;
        }
        Settle(place->Parent());
        const auto found = m_open.find(place.Get());
        if (found == m_open.end()) {
            return;
        }
        // Taken out first, so that those who hang on each other come to an end.
        const auto constraints = std::move(found->second);
        m_open.erase(found);
        for (Constraint* const constraint : constraints) {
            for (int i = 0; i < constraint->SourceCount(); ++i) {
                Settle(constraint->Source(i).transform);
            }
            constraint->Follow();
        }
    }

private:
    std::unordered_map<const Transform*, std::vector<Constraint*>> m_open;
};

}  // namespace

ConstraintStep::ConstraintStep() : m_hook(FrameLoop::Running().Add(FrameSlot::Constraints, [this] { Run(); })) {}

void ConstraintStep::Add(Constraint& constraint) {
    m_constraints.push_back(&constraint);
}

void ConstraintStep::Remove(Constraint& constraint) {
    std::erase(m_constraints, &constraint);
}

void ConstraintStep::Run() {
    Round round(m_constraints);
    for (const Constraint* const constraint : m_constraints) {
        round.Settle(constraint->Place());
    }
}

}  // namespace Host
