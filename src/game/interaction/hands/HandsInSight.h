// Keeps the player's hands, and whatever they hold, in sight before texts and panels. One such component in the
// permanent scene is enough.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::Interaction {

class HandsInSight final : public Host::Component {
    HOST_TYPE(HandsInSight, Host::Component)

protected:
    void OnLateFrame() override;
};

}  // namespace Fennic::Solvane::Interaction
