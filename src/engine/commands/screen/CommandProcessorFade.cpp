/*
 * Runs the fades that commands put around their work: FadeAsync and FadeActionAsync on the blink
 * element, CoverWhileAsync on the normal one. They all go through FadeToAsync, which lets a skip
 * shorten a fade and turns a cancellation into an exception. The two that wrap work set the final
 * colour in a Finally, so it holds on every way out.
 */
#include "engine/commands/screen/CommandProcessorFade.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "host/frame/Finally.h"

namespace Fennic::Velin::CommandProcessorFade {
namespace {

using Fade = Host::Task<> (VelinScreenController::*)(Host::Color to, float duration, Host::CancellationToken token);

constexpr Fade Normal = &VelinScreenController::FadeScreenSequenceNormalAsync;
constexpr Fade Blink = &VelinScreenController::FadeScreenSequenceBlinkAsync;

/// The colour from before the fades of `FadeActionAsync` that are under way.
std::weak_ptr<const Host::Color> s_colorBehind;

/// A fade that begins during another one returns to the colour behind both, not to what it meets halfway.
std::shared_ptr<const Host::Color> ColorBehind() {
    // Lives only as long as some FadeActionAsync holds it. If a second one starts while the first
    // is halfway from clear to black, both return to clear; once both are over, the next reads the
    // screen anew.
    auto color = s_colorBehind.lock();
    if (!color) {
        color = std::make_shared<const Host::Color>(VelinManager::Screen()->FadeTargetSequenceBlink());
        s_colorBehind = color;
    }
    return color;
}

/// The screen's fades end normally when their token fires, so the caller's token is asked afterwards.
Host::Task<> FadeToAsync(Fade fade, Host::Color color, float duration, Host::CancellationToken token) {
    const auto start = [=](Host::CancellationToken skip) {
        return (*VelinManager::Screen().*fade)(color, duration, std::move(skip));
    };
    co_await CommandUtility::SkippableTaskAsync(start, token);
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
        co_await FadeToAsync(Blink, parameter.TargetColor, parameter.Duration, std::move(token));
    }
}

Host::Task<> FadeActionAsync(ParamFadeColor fadeColor, ParamDuration durationParam, std::function<void()> fadeAction,
                             Host::CancellationToken token) {
    // Returns before ColorBehind is asked, so a skip in progress leaves the screen's colour
    // untouched.
    if (VelinManager::Sequence()->IsAnySkip()) {
        co_return Run(fadeAction);
    }
    const auto before = ColorBehind();
    // Declared after `before` and therefore destroyed first, while the colour still exists. The
    // screen is reached only if the manager is still there.
    const Host::Finally restored([&] {
        if (VelinManager::HasInstance()) {
            VelinManager::Screen()->SetFadeColorSequenceBlink(*before);
        }
    });
    const float duration = durationParam.GetDuration();
    try {
        co_await FadeToAsync(Blink, fadeColor.GetColor(), duration, token);
    } catch (const Host::CancelledException&) {
        // Cancelled on the way in, the action still has to run, because callers count on its
        // change.
        Run(fadeAction);
        throw;
    }
    // Stands outside the try block, so that a CancelledException from the action itself cannot run
    // it a second time.
    Run(fadeAction);
    co_await FadeToAsync(Blink, *before, duration, token);
}

Host::Task<> CoverWhileAsync(Host::Color color, float seconds, std::function<Host::Task<>()> change,
                             Host::CancellationToken token) {
    // Differs from `color` in alpha alone, so the way out changes only the opacity and not the
    // hue.
    const Host::Color clear = color.WithAlpha(0);
    const Host::Finally uncovered([&] {
        if (VelinManager::HasInstance()) {
            VelinManager::Screen()->SetFadeColorSequenceNormal(clear);
        }
    });
    // A cancellation here leaves before `change` has begun. Unlike FadeActionAsync, this function
    // does not make up for it.
    co_await FadeToAsync(Normal, color, seconds, token);
    co_await change();
    co_await FadeToAsync(Normal, clear, seconds, token);
}

}  // namespace Fennic::Velin::CommandProcessorFade
