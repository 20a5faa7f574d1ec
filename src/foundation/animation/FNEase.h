// An authored curve that rises from 0 to 1, or falls from 1 to 0, over a duration:
//
//     HOST_FIELD(m_fade)                              // FNEase m_fade;
//     SetAlpha(m_fade.Evaluate(m_elapsed, m_duration));
//
// With `m_IsRepeat`, it turns back at `m_RepeatCenter`: the first ease leads there, the second leads back. Any thread
// may evaluate it.
#pragma once

#include "foundation/animation/EaseFunction.h"
#include "host/objects/types/Type.h"

namespace Fennic {

struct FNEase {
    HOST_TYPE(FNEase, void, HOST_FIELD(m_Mode), HOST_FIELD(m_IsRepeat), HOST_FIELD(m_RepeatCenter),
              HOST_FIELD(m_EaseFunctionA), HOST_FIELD(m_EaseFunctionB))

    HOST_INNER_ENUM(Modes, Increase, Decrease)

    /// Returns the value at `time`. A duration of 0 counts as elapsed.
    float Evaluate(float time, float duration = 1) const;

    static float EvaluateDirect(float time, float duration, Modes mode, bool isRepeat, float repeatCenter,
                                EaseFunction::Types easeFunctionA, EaseFunction::Types easeFunctionB);

    // ---- The same over a time from 0 to 1 ----

    static float EvaluateIncrease(float time, EaseFunction::Types easeFunction);
    static float EvaluateDecrease(float time, EaseFunction::Types easeFunction);
    static float EvaluateIncreaseRepeat(float time, float repeatCenter, EaseFunction::Types easeFunctionA,
                                        EaseFunction::Types easeFunctionB);
    static float EvaluateDecreaseRepeat(float time, float repeatCenter, EaseFunction::Types easeFunctionA,
                                        EaseFunction::Types easeFunctionB);

    Modes m_Mode = Modes::Increase;
    bool m_IsRepeat = false;
    float m_RepeatCenter = 0;  // the share of the duration at which it turns back
    EaseFunction::Types m_EaseFunctionA = EaseFunction::Types::Linear;  // for the whole way, or the way to the centre
    EaseFunction::Types m_EaseFunctionB = EaseFunction::Types::Linear;  // for the way back
};

}  // namespace Fennic
