// Fades that commands run around their own work. A skip ends them at once:
//
//     co_await CommandProcessorFade::FadeActionAsync(FadeColor, FadeDuration, [this] { SwapScenery(); }, token);
//
// They use the sequence's element of the blink stack, and `CoverWhileAsync` that of the normal stack.
#pragma once

#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamFadeColor.h"
#include "host/frame/Task.h"

#include <functional>

namespace Fennic::Velin {

struct ParamFadeLerp {
    HOST_TYPE(ParamFadeLerp, void, HOST_FIELD(UseFade), HOST_FIELD(TargetColor), HOST_FIELD(Duration))

    bool UseFade = true;  // when false, nothing happens
    Host::Color TargetColor{0, 0, 0};
    float Duration = 1;  // in seconds
};

namespace CommandProcessorFade {

/// Fades from the current colour to the target colour. While the player skips, the screen stays as it is.
Host::Task<> FadeAsync(ParamFadeLerp parameter, Host::CancellationToken token);

/// Fades to the colour, runs `fadeAction` (which may be empty), and fades back to the colour that was there before, or
/// to which the screen was just fading. Each way takes the duration. However the fade ends, the action has run once,
/// and that colour is back.
Host::Task<> FadeActionAsync(ParamFadeColor fadeColor, ParamDuration durationParam, std::function<void()> fadeAction,
                             Host::CancellationToken token);

/// Fades to `color` in `seconds`, awaits `change`, and fades out of the colour in the same time. The screen ends clear,
/// also after a skip, a failure or a cancellation.
Host::Task<> CoverWhileAsync(Host::Color color, float seconds, std::function<Host::Task<>()> change,
                             Host::CancellationToken token);

}  // namespace CommandProcessorFade
}  // namespace Fennic::Velin
