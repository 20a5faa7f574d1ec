// Finds what the laser of a player with a mouse points at, for `LongArm`.
//
// The nearest collider along the laser counts, triggers included. Solid colliders that do not count are walls, and end
// the search; only the bodies of the player and of other people do not. When the laser hits nothing that counts, the
// search takes the nearest thing beside it, within `kindness`.
#pragma once

#include "game/interaction/hands/IReachHint.h"
#include "host/base/Bounds.h"
#include "host/objects/Layers.h"
#include "host/objects/Ref.h"

#include <optional>

namespace Host {
class Collider;
class Interactor;
}  // namespace Host

namespace Fennic::Solvane::Interaction {

/// Returns how a hand works the interactable: as its `IReachHint` says, or else by its class.
Reach ReachOf(const Host::Ref<Host::Interactable>& interactable);

struct ReachAim {
    Host::Ref<Host::Collider> collider;
    Host::Ref<Host::Interactable> interactable;  // empty for a socket, and for a collider that counts by its layer
    Reach reach{};
    glm::vec3 point{0};  // in the world: on the collider, on a button's face, or where a socket holds things
    glm::vec3 mark{0};   // in the world: where the laser meets the thing, or passes nearest to it
    float miss = 0;      // metres between the laser and the thing
};

struct ReachSearch {
    static constexpr float UsualKindness = 0.12f;

    /// Finds an enabled interactable that shares a layer with the hand, or any collider on `layers`. A button counts
    /// only from its front, and by its face rather than by the colliders before it. A thing that can be carried counts
    /// before a trigger that surrounds it, such as the slot of a box.
    std::optional<ReachAim> FindThing(const Host::Interactor& hand, Host::LayerMask layers) const;

    /// Finds a free socket, or another interactor that is not a hand, that would select or hover `held`.
    std::optional<ReachAim> FindSocket(const Host::Ref<Host::Interactable>& held) const;

    Host::Ray laser;                 // with a direction of length 1
    float length;                    // metres
    float kindness = UsualKindness;  // metres by which the laser may miss what is far away
};

}  // namespace Fennic::Solvane::Interaction
