#include "engine/commands/screen/CommandProcessorFade.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"

namespace Fennic::Velin::CommandProcessorFade {
namespace {

/// The screen's fades end normally when their token fires, so the caller's token is asked afterwards.
Host::Task<> BlinkAsync(Host::Color color, float duration, Host::CancellationToken token) {
    const auto fade = [color, duration](Host::CancellationToken skip) {
        return VelinManager::Screen()->FadeScreenSequenceBlinkAsync(color, duration, std::move(skip));
    };
    co_await CommandUtility::SkippableTaskAsync(fade, token);
    token.ThrowIfCancelled();
}

void Run(const std::function<void()>& action) {
    if (action) {
        action();
    }
}

}  // namespace

Host::Task<> FadeAsync(ParamFadeLerp parameter, Host::CancellationToken token) {
    if (parameter.UseFade) {
        co_await BlinkAsync(parameter.TargetColor, parameter.Duration, std::move(token));
    }
}

Host::Task<> FadeActionAsync(ParamFadeColor fadeColor, ParamDuration durationParam, std::function<void()> fadeAction,
                             Host::CancellationToken token) {
    if (VelinManager::Sequence()->IsAnySkip()) {
        co_return Run(fadeAction);
    }
    const Host::Color before = VelinManager::Screen()->FadeColorSequenceBlink();
    const float duration = durationParam.GetDuration();
    try {
        co_await BlinkAsync(fadeColor.GetColor(), duration, token);
    } catch (const Host::CancelledException&) {
        Run(fadeAction);
        throw;
    }
    Run(fadeAction);
    if (VelinManager::Sequence()->IsAnySkip()) {
        VelinManager::Screen()->SetFadeColorSequenceBlink(before);
    } else {
        co_await BlinkAsync(before, duration, token);
    }
}

}  // namespace Fennic::Velin::CommandProcessorFade
