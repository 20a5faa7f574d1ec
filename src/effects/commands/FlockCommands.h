// Commands that recolour and switch the flocks of a scene. Without flocks they do nothing:
//
//     { "$type": "CommandOverrideBoidFishColor", "IsOverride": true, "Duration": 2,
//       "StartColor": "#FF4030", "EndColor": "#FF4030", "EndIntensity": 1 }
//     { "$type": "CommandTownDreamBoidSelect", "BoidType": "Boid2" }
#pragma once

#include "effects/boids/TownDreamBoidsSelecter.h"
#include "engine/core/sequences/BaseCommand.h"
#include "host/base/Color.h"

namespace Fennic::Velin {

/// Fades one colour over all boids. Neither a skip nor a cancellation ends the fade, but the manager's end does. A
/// later fade takes over the colour, and this one only lets its time pass.
class CommandOverrideBoidFishColor final : public BaseCommand {
    HOST_TYPE(CommandOverrideBoidFishColor, BaseCommand, HOST_FIELD(IsOverride), HOST_FIELD(IsWait),
              HOST_FIELD(StartColor), HOST_FIELD(EndColor), HOST_FIELD(Duration), HOST_FIELD(StartIntensity),
              HOST_FIELD(EndIntensity))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    /// True switches the override on before the fade. False switches it off after the fade, and the material keeps the
    /// fade's end values.
    bool IsOverride = false;

    bool IsWait = false;
    Host::Color StartColor;
    Host::Color EndColor;
    float Duration = 0;        // in seconds
    float StartIntensity = 0;  // from 0 (the schools' own colours) to 1
    float EndIntensity = 0;
};

/// Shows one flock set of the scene's `TownDreamBoidsSelecter`.
class CommandTownDreamBoidSelect final : public BaseCommand {
    HOST_TYPE(CommandTownDreamBoidSelect, BaseCommand, HOST_FIELD(BoidType))

public:
    using SelectType = Solvane::Boids::TownDreamBoidsSelecter::SelectType;

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    SelectType BoidType = SelectType::Disable;
};

}  // namespace Fennic::Velin
