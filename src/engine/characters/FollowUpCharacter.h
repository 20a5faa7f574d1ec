// The base of a component that makes a character follow a target. The engine only forwards the requests of sequences;
// the game implements the movement.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Velin {

class FollowUpCharacter : public Host::Component {
    HOST_TYPE(FollowUpCharacter, Host::Component)

public:
    /// Called every time the character is reset.
    virtual void OnWakeEntityChara() = 0;

    virtual void SetFollowTarget(const Host::Ref<Host::Transform>& target) = 0;
    virtual void SetIsAdjustTarget(bool isAdjustTarget) = 0;
};

}  // namespace Fennic::Velin
