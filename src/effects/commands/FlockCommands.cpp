/*
 * Plays the two flock commands by passing their fields to the boids manager. The colour fade runs
 * on the manager's lifetime, and the sequence's token goes only to the wait around it. The select
 * command hands over its request and finishes in the same call.
 */
#include "effects/commands/FlockCommands.h"

#include "effects/boids/BoidsManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"

namespace Fennic::Velin {
namespace {

using Solvane::Boids::BoidsManager;

struct Tint {
    Host::Color color;
    float intensity;
};

Host::Task<> FadeAsync(Host::Ref<BoidsManager> manager, Tint from, Tint to, float duration, bool staysOn) {
    const auto show = [=](float progress) {
        manager->SetOverrideColor(Host::Lerp(from.color, to.color, progress));
        manager->SetOverrideIntensity(Host::Lerp(from.intensity, to.intensity, progress));
        // Only a progress of exactly 1 switches the override off, so a fade that is replaced
        // before its end leaves the switch alone.
        if (progress == 1 && !staysOn) {
            manager->SetIsOverrideColor(false);
        }
    };
    // Without `staysOn` the switch keeps its state until the end, so a fade back builds on an
    // override that is already on.
    if (staysOn) {
        manager->SetIsOverrideColor(true);
    }
    co_await Host::EachFrameFor(duration, manager->ColorChanging().Start().WhileNewest(show), manager->Lifetime());
}

}  // namespace

Host::Task<> CommandOverrideBoidFishColor::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    if (!BoidsManager::HasInstance()) {
        return {};
    }
    const auto fade = FadeAsync(BoidsManager::Instance(), {StartColor, StartIntensity}, {EndColor, EndIntensity},
                                Duration, IsOverride);
    return CommandUtility::WaitOrLetRun(CommandUtility::UntilOverAsync(fade, std::move(token)), IsWait);
}

Host::Task<> CommandTownDreamBoidSelect::PlayAsync(SequenceProcessor& /*processor*/,
                                                   Host::CancellationToken /*token*/) {
    BoidsManager::RequestBoidSelectState(BoidType);
    return {};
}

}  // namespace Fennic::Velin
