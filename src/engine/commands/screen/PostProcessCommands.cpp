/*
 * Fades the overlay and the vignette on the game's lifetime token, so that they can outlast the
 * sequence that began them. The sequence's own token goes only to the `UntilOverAsync` wrapped
 * around a fade, and `WaitOrLetRun` then gets the flag for waiting. Each effect also registers a
 * cleanup for the end of the game.
 */
#include "engine/commands/screen/PostProcessCommands.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/rendering/VignetteContainer.h"
#include "foundation/core/ReserveScope.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/RunSlot.h"

namespace Fennic::Velin {
namespace {

using CommandUtility::UntilOverAsync;
using CommandUtility::WaitOrLetRun;

// Shared by all overlay fades: starting one makes the earlier one no longer the newest, so two
// fades never write the intensity in turns.
Host::RunSlot s_overlayFading;

// The overlay is taken by value, so the coroutine shares its ownership for as long as it is
// suspended.
Host::Task<> FadeOverlayAsync(std::shared_ptr<Host::Overlay> overlay, float target, float duration) {
    const Host::CancellationToken gameEnd = VelinManager::Events()->GameLifetime();
    CommandUtility::WhenGameEnds([overlay] { overlay->intensity.Override(0); });
    // Read once at the start, so a fade that takes over halfway goes on from what is visible. From
    // 0.3 to a target of 1, half the progress gives 0.65.
    const float from = overlay->intensity.value;
    const auto show = [&](float progress) { overlay->intensity.Override(Host::Lerp(from, target, progress)); };
    co_await Host::EachFrameFor(duration, s_overlayFading.Start(gameEnd).WhileNewest(show), gameEnd);
}

/// Ends the vignette at once, also while another mode hides it.
void ClearVignette(VignetteContainer& vignettes) {
    const ReserveScope mode(vignettes.CreateReserveTokenVignetteMode(VignetteMode::InGame));
    vignettes.EndVignette(0, 0, VignetteElement::InGame);
    // Names the container as the holder, as `PlayAsync` did when it reserved the mode.
    vignettes.DisposeVignetteMode(&vignettes);
}

/// Gives the mode back when the vignette has gone. A later one keeps it, and cancels this fade.
Host::Task<> HideVignetteAsync(Host::Ref<VignetteContainer> vignettes, float duration, float smoothness) {
    co_await vignettes->EndVignetteAsync(duration, smoothness, VignetteElement::InGame,
                                         VelinManager::Events()->GameLifetime());
    // An exception from the wait above skips this line and leaves the mode reserved.
    vignettes->DisposeVignetteMode(vignettes);
}

}  // namespace

Host::Task<> CommandVelinPostProcessOverlay::PlayAsync(SequenceProcessor& /*processor*/,
                                                       Host::CancellationToken token) {
    const auto& overlay = VelinManager::Instance()->VelinOverlayEffect();
    return overlay
               ? WaitOrLetRun(UntilOverAsync(FadeOverlayAsync(overlay, Intensity, Duration), std::move(token)), IsWait)
               : Host::Task<>();
}

// The container itself holds the mode, and the game the fade, because the vignette outlasts its sequence.
Host::Task<> CommandVelinVignette::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    constexpr VignetteElement InGame = VignetteElement::InGame;
    const auto& vignettes = VelinManager::VignetteContainer();
    if (!vignettes) {
        return {};
    }
    // The look and the maximum are set before either fade begins, for a hide as well. A hide that
    // leaves out `TargetIntensity` therefore sets the maximum to 0 first.
    vignettes->OverrideVignetteSetting(TargetColorMode, TargetColor, TargetSmoothness, TargetRounded, InGame);
    vignettes->UpdateVignetteMaxStrength(TargetIntensity, InGame);
    if (!TargetFlagBegin) {
        const auto hiding = HideVignetteAsync(vignettes, TargetDuration, TargetSmoothness);
        return WaitOrLetRun(UntilOverAsync(hiding, std::move(token)), TargetIsAsynchronously);
    }
    vignettes->ReserveVignetteMode(VignetteMode::InGame, vignettes);
    CommandUtility::WhenGameEnds([vignettes] {
        // Tested again because this runs much later than the test at the top.
        if (vignettes) {
            ClearVignette(*vignettes);
        }
    });
    const auto showing = vignettes->StartVignetteAsync(TargetIntensity, TargetDuration, TargetSmoothness, InGame,
                                                       VelinManager::Events()->GameLifetime());
    return WaitOrLetRun(UntilOverAsync(showing, std::move(token)), TargetIsAsynchronously);
}

}  // namespace Fennic::Velin
