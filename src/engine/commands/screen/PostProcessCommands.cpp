#include "engine/commands/screen/PostProcessCommands.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/rendering/VignetteContainer.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Finally.h"
#include "host/frame/RunSlot.h"

namespace Fennic::Velin {
namespace {

using CommandUtility::WaitOrLetRun;

Host::RunSlot s_overlayFading;

Host::Task<> FadeOverlayAsync(std::shared_ptr<Host::Overlay> overlay, float target, float duration) {
    const Host::CancellationToken gameEnd = VelinManager::Events()->GameLifetime();
    CommandUtility::WhenGameEnds([overlay] { overlay->intensity.Override(0); });
    const float from = overlay->intensity.value;
    const auto show = [&](float progress) { overlay->intensity.Override(Host::Lerp(from, target, progress)); };
    co_await Host::EachFrameFor(duration, s_overlayFading.Start(gameEnd).WhileNewest(show), gameEnd);
}

/// Only a vignette that is shown can be changed, so its mode is reserved for the length of the call.
void ClearVignette(VignetteContainer& vignettes) {
    const auto mode = vignettes.CreateReserveTokenVignetteMode(VignetteMode::InGame);
    vignettes.EndVignette(0, 0, VignetteElement::InGame);
    mode->Dispose();
}

}  // namespace

Host::Task<> CommandVelinPostProcessOverlay::PlayAsync(SequenceProcessor& /*processor*/,
                                                       Host::CancellationToken /*token*/) {
    const auto& overlay = VelinManager::Instance()->VelinOverlayEffect();
    return overlay ? WaitOrLetRun(FadeOverlayAsync(overlay, Intensity, Duration), IsWait) : Host::Task<>();
}

Host::Task<> CommandVelinVignette::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    constexpr VignetteElement InGame = VignetteElement::InGame;
    const auto vignettes = VelinManager::VignetteContainer();
    if (!vignettes) {
        co_return;
    }
    vignettes->OverrideVignetteSetting(TargetColorMode, TargetColor, TargetSmoothness, TargetRounded, InGame);
    vignettes->UpdateVignetteMaxStrength(TargetIntensity, InGame);
    const Host::Identity owner(&processor);
    if (TargetFlagBegin) {
        vignettes->ReserveVignetteMode(VignetteMode::InGame, owner);
        CommandUtility::WhenGameEnds([vignettes] {
            if (vignettes) {
                ClearVignette(*vignettes);
            }
        });
        co_await WaitOrLetRun(
            vignettes->StartVignetteAsync(TargetIntensity, TargetDuration, TargetSmoothness, InGame, token),
            TargetIsAsynchronously);
    } else {
        const Host::Finally release([&] {
            if (vignettes) {
                vignettes->DisposeVignetteMode(owner);
            }
        });
        co_await WaitOrLetRun(vignettes->EndVignetteAsync(TargetDuration, TargetSmoothness, InGame, token),
                              TargetIsAsynchronously);
    }
}

}  // namespace Fennic::Velin
