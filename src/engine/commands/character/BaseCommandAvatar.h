// The base of the commands that change the player's avatar. They act on the avatar that he wears when they play, and
// end at once. Without an avatar they do nothing.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

class EntityAvatarParent;

class BaseCommandAvatar : public BaseCommand {
    HOST_TYPE(BaseCommandAvatar, BaseCommand, HOST_FIELD(IsDither))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) final;

    bool IsDither = false;  // hands fade in and out instead of appearing and vanishing at once

protected:
    virtual void Apply(EntityAvatarParent& avatar) const = 0;
};

}  // namespace Fennic::Velin
