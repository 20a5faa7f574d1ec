#include "host/animation/ConstraintStep.h"

#include "host/animation/Constraints.h"
#include "host/base/Scratch.h"
#include "host/frame/FrameLoop.h"

#include <algorithm>

namespace Host {
namespace {

/// One frame's work.
class ConstraintRound {
public:
    explicit ConstraintRound(const std::vector<Constraint*>& constraints) {
        for (Constraint* const constraint : constraints) {
            m_turns.push_back({constraint->Place(), m_turns.size(), constraint});
        }
        std::ranges::sort(m_turns, {}, [](const Turn& turn) { return std::pair(turn.place, turn.number); });
    }

    /// Puts a place, after all above it, to where it will stay in this frame.
    void Settle(const Ref<Transform>& place) {
        if (!place) {
            return;
        }
        Settle(place->Parent());
        const auto turns = std::ranges::equal_range(m_turns, place.Get(), {}, &Turn::place);
        // Marked first, so that those who hang on each other come to an end.
        if (turns.empty() || std::exchange(turns.front().hasBegun, true)) {
            return;
        }
        for (const Turn& turn : turns) {
            for (int i = 0; i < turn.constraint->SourceCount(); ++i) {
                Settle(turn.constraint->Source(i).transform);
            }
            turn.constraint->Follow();
        }
    }

private:
    struct Turn {
        const Transform* place;
        std::size_t number;  // in the order of enabling
        Constraint* constraint;
        bool hasBegun = false;  // the first turn of a place speaks for all
    };

    ScratchList<Turn> m_turns;  // by place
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
    ConstraintRound round(m_constraints);
    for (const Constraint* const constraint : m_constraints) {
        round.Settle(constraint->Place());
    }
}

}  // namespace Host
