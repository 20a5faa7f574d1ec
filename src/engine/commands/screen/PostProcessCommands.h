// Commands for the effects that lie over the finished picture. Without the effect in the hub's scene they do nothing.
// What they show stays until the next such command, or until the player leaves the game.
//
//     { "$type": "CommandVelinVignette", "TargetFlagBegin": true, "TargetIntensity": 0.6, "TargetSmoothness": 0.4,
//       "TargetColor": "#000000", "TargetDuration": 1 },
//     ...
//     { "$type": "CommandVelinVignette", "TargetIntensity": 0.6, "TargetSmoothness": 0.4,
//       "TargetColor": "#000000", "TargetDuration": 1 }
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "host/picture/ScreenEffects.h"

namespace Fennic::Velin {

/// Fades how strongly the layer "Overlay" lies over the picture.
class CommandVelinPostProcessOverlay final : public BaseCommand {
    HOST_TYPE(CommandVelinPostProcessOverlay, BaseCommand, HOST_FIELD(Intensity), HOST_FIELD(Duration),
              HOST_FIELD(IsWait))

public:
    int CommandVersion() const override { return 0; }

    /// The fade always runs its full duration: neither a skip nor the token ends it. A later one takes over, and then
    /// this one only lets its time pass.
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    float Intensity = 0;  // from 0 to 1
    float Duration = 0;   // in seconds
    bool IsWait = false;  // the sequence waits for the end of the fade
};

/// Darkens the edge of the view, or clears it again. Any sequence can do that. While the player walks, his comfort
/// vignette shows in its place.
///
/// A hide needs the look and the `TargetIntensity` of its show, or the vignette jumps before it fades.
class CommandVelinVignette final : public BaseCommand {
    HOST_TYPE(CommandVelinVignette, BaseCommand, HOST_FIELD(TargetColorMode), HOST_FIELD(TargetFlagBegin),
              HOST_FIELD(TargetColor), HOST_FIELD(TargetIntensity), HOST_FIELD(TargetSmoothness),
              HOST_FIELD(TargetDuration), HOST_FIELD(TargetRounded), HOST_FIELD(TargetIsAsynchronously))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    Host::Vignette::ColorModes TargetColorMode = Host::Vignette::ColorModes::Default;
    bool TargetFlagBegin = false;  // shows the vignette; otherwise hides it
    Host::Color TargetColor;
    float TargetIntensity = 0;   // from 0 to 1: what it fades in to, and the most from which it fades out
    float TargetSmoothness = 0;  // how soft the inner edge is, from 0 to 1
    float TargetDuration = 0;    // in seconds
    bool TargetRounded = false;
    bool TargetIsAsynchronously = false;  // true makes the sequence wait for the fade
};

}  // namespace Fennic::Velin
