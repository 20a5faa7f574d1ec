#include "effects/commands/FlockCommands.h"

#include "effects/boids/BoidsManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {
namespace {

using Solvane::Boids::BoidsManager;

struct Tint {
    Host::Color color;
    float intensity;
};

Host::Task<> FadeAsync(Host::Ref<BoidsManager> manager, Tint from, Tint to, float duration, bool staysOn) {
    const auto show = [&](float rate) {
        manager->SetOverrideColor(Host::Lerp(from.color, to.color, rate));
        manager->SetOverrideIntensity(Host::Lerp(from.intensity, to.intensity, rate));
    };
    if (staysOn) {
        manager->SetIsOverrideColor(true);
    }
    for (float timer = 0; timer < duration;) {
        show(timer / duration);
        timer += Host::Clock::FrameTime();
        co_await Host::NextFrame();
        if (!manager) {
            co_return;
        }
    }
    show(1);
    if (!staysOn) {
        manager->SetIsOverrideColor(false);
    }
}

}  // namespace

Host::Task<> CommandOverrideBoidFishColor::PlayAsync(SequenceProcessor& /*processor*/,
                                                     Host::CancellationToken /*token*/) {
    if (!BoidsManager::HasInstance()) {
        return {};
    }
    return CommandUtility::WaitOrLetRun(FadeAsync(BoidsManager::Instance(), {StartColor, StartIntensity},
                                                  {EndColor, EndIntensity}, Duration, IsOverride),
                                        IsWait);
}

Host::Task<> CommandTownDreamBoidSelect::PlayAsync(SequenceProcessor& /*processor*/,
                                                   Host::CancellationToken /*token*/) {
    BoidsManager::RequestBoidSelectState(BoidType);
    return {};
}

}  // namespace Fennic::Velin
