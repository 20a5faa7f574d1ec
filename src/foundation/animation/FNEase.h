// How something rises or falls over its time, as authors set it on a component:
//
//     HOST_FIELD(m_fade)                              // FNEase m_fade;
//     SetAlpha(m_fade.Evaluate(m_elapsed, m_duration));
//
// With `m_IsRepeat` it rises up to the centre by one ease and falls back by the other. Pure, for workers too.
#pragma once

#include "foundation/animation/EaseFunction.h"
#include "host/objects/types/Type.h"

namespace Fennic {

struct FNEase {
    HOST_TYPE(FNEase, void, HOST_FIELD(m_Mode), HOST_FIELD(m_IsRepeat), HOST_FIELD(m_RepeatCenter),
              HOST_FIELD(m_EaseFunctionA), HOST_FIELD(m_EaseFunctionB))

    HOST_INNER_ENUM(Modes, Increase, Decrease)

    /// A duration of 0 is over.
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
    EaseFunction::Types m_EaseFunctionA = EaseFunction::Types::Linear;  // all the way, or up
    EaseFunction::Types m_EaseFunctionB = EaseFunction::Types::Linear;  // down again
};

}  // namespace Fennic
