// Fades that commands run around their own work. They use the sequence's element of the blink stack, and a skip ends
// them at once:
//
//     co_await CommandProcessorFade::FadeActionAsync(FadeColor, FadeDuration, [this] { SwapScenery(); }, token);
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

/// Fades to the colour, runs `fadeAction` (which may be empty), and fades back to the colour that was there before.
/// Each way takes the duration. The action runs exactly once, also when the fade is skipped or cancelled.
Host::Task<> FadeActionAsync(ParamFadeColor fadeColor, ParamDuration durationParam, std::function<void()> fadeAction,
                             Host::CancellationToken token);

}  // namespace CommandProcessorFade
}  // namespace Fennic::Velin
