// Closes the world around an entity, or opens it from there. Every surface outside a sphere takes one colour:
//
//     { "$type": "CommandAreaFade", "TargetEntity": { "Type": "Character", "PrimaryIndex": 1 },
//       "MaxDistance": 30, "Duration": 2, "IsWait": true }
//
// The default target is no entity, and the default `MaxDistance` hides the sweep in a small scene. The sphere does not
// cover the clear colour, so the sky has to be a mesh. A closed world stays closed until a fade-in opens it, or until
// the player leaves the game.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/entities/ParamEntityTarget.h"
#include "foundation/animation/EaseFunction.h"
#include "host/base/Color.h"

namespace Fennic::Velin {

class CommandAreaFade final : public BaseCommand {
    HOST_TYPE(CommandAreaFade, BaseCommand, HOST_FIELD(IsFadeIn), HOST_FIELD(Duration), HOST_FIELD(MinDistance),
              HOST_FIELD(MaxDistance), HOST_FIELD(EaseType), HOST_FIELD(TargetEntity), HOST_FIELD(Color),
              HOST_FIELD(IsWait))

public:
    int CommandVersion() const override { return 0; }

    /// The fade always runs its full duration: neither a skip nor the token ends it. A later area fade takes over the
    /// sphere, and this one only lets its time pass. When the entity goes meanwhile, it ends around the entity's last
    /// place. Throws `EntityTargetNotExistException` when there is no entity.
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsFadeIn = false;     // the sphere grows and is switched off; otherwise it shrinks and stays
    float Duration = 1;        // in seconds
    float MinDistance = 0;     // the radius of the closed sphere, in metres
    float MaxDistance = 1000;  // the radius of the open one
    EaseFunction::Types EaseType = EaseFunction::Types::Linear;
    ParamEntityTarget TargetEntity{EntityTargetType::World};  // the sphere's centre, which it follows
    Host::Color Color{0, 0, 0};
    bool IsWait = false;  // the sequence waits for the end of the fade
};

}  // namespace Fennic::Velin
