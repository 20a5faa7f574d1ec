/*
 * Fades the screen to `FadeEndColor` through one or both of its fade stacks, or sets the colour
 * directly during a skip. Both routes ask `DrivesNormal` and `DrivesBlink`, so `FadeMode` must be
 * settled before playing. The two hooks do that, and the preload hook has to come last, or old
 * data would overwrite its `Everything`.
 */
#include "engine/commands/screen/CommandScreenFade.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"

namespace Fennic::Velin {

void CommandScreenFade::InternalOnVersionChanged(int oldVersion) {
    // Version 0 data with `IsBlink` false gets `Normal`, and with true `Blink`. Version 1 data
    // keeps the mode it was read with.
    if (oldVersion < 1) {
        FadeMode = IsBlink ? FadeModeType::Blink : FadeModeType::Normal;
    }
}

void CommandScreenFade::InternalOnAfterPreload(SequenceProcessor& /*processor*/) {
    // An end colour with alpha 0 overrides even an explicit mode. Otherwise a fade in `Normal`
    // would leave a colour on the blink stack standing.
    if (FadeEndColor.GetColor().a <= 0) {
        FadeMode = FadeModeType::Everything;
    }
}

Host::Task<> CommandScreenFade::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    if (VelinManager::Sequence()->IsAnySkip()) {
        co_return ShowEndColor();
    }
    // The runner starts the fade inside the call, so a fade that is not waited for needs the command no longer.
    auto fade = CommandUtility::SkippableTaskAsync([this](const auto& skip) { return StartFade(skip); }, token);
    if (!IsFadeWaitUntilEnd) {
        co_return std::move(fade).Forget();
    }
    co_await fade;
    token.ThrowIfCancelled();  // the screen's fades end normally when their token fires
}

void CommandScreenFade::ShowEndColor() const {
    if (DrivesNormal()) {
        VelinManager::Screen()->SetFadeColorSequenceNormal(FadeEndColor.GetColor());
    }
    // Not an `else`, because `Everything` drives both stacks.
    if (DrivesBlink()) {
        VelinManager::Screen()->SetFadeColorSequenceBlink(FadeEndColor.GetColor());
    }
}

Host::Task<> CommandScreenFade::StartFade(const Host::CancellationToken& token) const {
    VelinScreenController& screen = *VelinManager::Screen();
    const Host::Color start = FadeStartColor.GetColor();
    const Host::Color end = FadeEndColor.GetColor();
    const float duration = FadeDuration.GetDuration();
    // A stack that is not driven keeps its default task, which `WhenAll` is still given.
    Host::Task<> normal;
    Host::Task<> blink;
    if (DrivesNormal()) {
        normal = IsOverrideStartColor ? screen.FadeScreenSequenceNormalAsync(start, end, duration, token)
                                      : screen.FadeScreenSequenceNormalAsync(end, duration, token);
    }
    if (DrivesBlink()) {
        blink = IsOverrideStartColor ? screen.FadeScreenSequenceBlinkAsync(start, end, duration, token)
                                     : screen.FadeScreenSequenceBlinkAsync(end, duration, token);
    }
    return Host::WhenAll(normal, blink);
}

}  // namespace Fennic::Velin
