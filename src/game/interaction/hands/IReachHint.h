// Tells `LongArm` how a hand works a thing, so that a player with a mouse can work it too:
//
//     Reach Wheel::ReachOf(const Host::Interactable&) const {
//         return {ReachKind::Turn, m_hub->Position(), m_hub->Forward()};
//     }
//
// The hint is looked for on the interactable's object and above it. Without one, a `CarryInteractable` that tracks
// position is carried, the palm rests on a static psychometry object, and everything else stays in place.
#pragma once

#include <glm/vec3.hpp>

namespace Host {
class Interactable;
}

namespace Fennic::Solvane::Interaction {

enum class ReachKind {
    Stay,   // is held where it is, and the palm stays on the laser: a lever
    Push,   // is pushed along its axis by the left button: a touch button or a push button
    Turn,   // is held, and the palm goes round its axis: a dial or a crank
    Carry,  // is held, and comes before the player
    Rest,   // is held where it is, and the palm stays where it took hold: a thing that is read
};

/// All in world space. Only `Push` and `Turn` need more than the kind.
struct Reach {
    ReachKind kind = ReachKind::Stay;
    glm::vec3 centre{0};      // the middle of a button's face at rest, or a point on the axis of turning
    glm::vec3 axis{0, 0, 1};  // of length 1; it points into a button
    float depth = 0;          // how many metres a stroke goes beyond the face
};

class IReachHint {
public:
    virtual ~IReachHint() = default;

    /// Asked in every frame in which the player points at `interactable` or works it.
    virtual Reach ReachOf(const Host::Interactable& interactable) const = 0;
};

}  // namespace Fennic::Solvane::Interaction
