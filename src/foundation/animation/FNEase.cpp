/*
 * Turns a time into a progress from 0 to 1, folds it at the centre if the curve repeats, then
 * eases it and, for a falling curve, subtracts the result from 1. The static shortcuts pass a
 * duration of 1, so their time is the progress itself.
 */
#include "foundation/animation/FNEase.h"

namespace Fennic {
namespace {

/// From 0 to 1; what is no number, such as 0 of 0, is over.
float Progress(float time, float duration) {
    const float progress = time / duration;
    return progress <= 1 ? std::max(progress, 0.0f) : 1;
}

/// Up to 1 at the centre, and down to 0 from there.
float Repeat(float time, float duration, float progress, float center) {
    center = center >= 0.0001f ? center : 0.0001f;
    if (progress < center) {
        return Progress(time, center * duration);
    }
    // With a duration of 2 and a centre of 0.25, the turn is at 0.5. Time 1.25 is then 0.75 into a
    // way back of 1.5, which gives 0.5.
    return 1 - Progress(time - center * duration, duration - center * duration);
}

}  // namespace

float FNEase::Evaluate(float time, float duration) const {
    return EvaluateDirect(time, duration, m_Mode, m_IsRepeat, m_RepeatCenter, m_EaseFunctionA, m_EaseFunctionB);
}

float FNEase::EvaluateDirect(float time, float duration, Modes mode, bool isRepeat, float repeatCenter,
                             EaseFunction::Types easeFunctionA, EaseFunction::Types easeFunctionB) {
    float progress = Progress(time, duration);
    bool isFalling = false;
    if (isRepeat) {
        progress = Repeat(time, duration, progress, repeatCenter);
        // Negated so that NaN, from 0 of 0, counts as falling, in line with `Progress`. At the
        // centre itself, the first ease still applies.
        isFalling = !(time / duration <= repeatCenter);
    }
    // On the way back, the progress runs from 1 to 0, so the second ease is read backwards:
    // halfway, `InQuad` gives 0.25.
    const float result = EaseFunction::Evaluate(isFalling ? easeFunctionB : easeFunctionA, progress);
    return mode == Modes::Decrease ? 1 - result : result;
}

float FNEase::EvaluateIncrease(float time, EaseFunction::Types easeFunction) {
    // Without a repeat, the centre and the second ease are ignored.
    return EvaluateDirect(time, 1, Modes::Increase, false, 1, easeFunction, EaseFunction::Types::Linear);
}

float FNEase::EvaluateDecrease(float time, EaseFunction::Types easeFunction) {
    return EvaluateDirect(time, 1, Modes::Decrease, false, 1, easeFunction, EaseFunction::Types::Linear);
}

float FNEase::EvaluateIncreaseRepeat(float time, float repeatCenter, EaseFunction::Types easeFunctionA,
                                     EaseFunction::Types easeFunctionB) {
    return EvaluateDirect(time, 1, Modes::Increase, true, repeatCenter, easeFunctionA, easeFunctionB);
}

float FNEase::EvaluateDecreaseRepeat(float time, float repeatCenter, EaseFunction::Types easeFunctionA,
                                     EaseFunction::Types easeFunctionB) {
    return EvaluateDirect(time, 1, Modes::Decrease, true, repeatCenter, easeFunctionA, easeFunctionB);
}

}  // namespace Fennic
