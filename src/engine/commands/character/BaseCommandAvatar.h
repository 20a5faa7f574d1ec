// The base of the commands that change the player's avatar. They act on the one that he wears when they play, take no
// time, and do nothing while he wears none.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

class EntityAvatarParent;

class BaseCommandAvatar : public BaseCommand {
    HOST_TYPE(BaseCommandAvatar, BaseCommand, HOST_FIELD(IsDither))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) final;

    bool IsDither = false;  // hands that come or go fade

protected:
    virtual void Apply(EntityAvatarParent& avatar) const = 0;
};

}  // namespace Fennic::Velin
