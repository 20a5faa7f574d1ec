// Lets the player touch one key of a keypad at a time. While a finger is on a key, the other keys are disabled, so that
// touching a neighbour by accident does not press it.
#pragma once

#include "game/interaction/controls/PushInteractable.h"

namespace Fennic::Solvane::Puzzle::Safe {

class PuzzleSafeInteractionManager final : public Host::Component {
    HOST_TYPE(PuzzleSafeInteractionManager, Host::Component, HOST_FIELD(m_pushInteractables),
              HOST_OPERATION(DisableInteractabilityExcept), HOST_OPERATION(EnableInteractabilityAll))

public:
    using Key = Host::Ref<Interaction::PushInteractable>;

    void DisableInteractabilityExcept(const Key& interactable);
    void EnableInteractabilityAll();

protected:
    void OnCreated() override;

private:
    std::vector<Key> m_pushInteractables;
};

}  // namespace Fennic::Solvane::Puzzle::Safe
