// A fill level from 0 to 1 that a tween changes at a constant speed. A gauge derives from it, and lists its fields:
//
//     class Gauge : public Host::Component, public TweenFill {
//         HOST_TYPE(Gauge, Host::Component, TWEEN_FILL_FIELDS)
//         void Play() { m_tween = StartFilling(*this); }
//
// Filling and retracting start from the current level. The gauge keeps the tween, and has to kill it before starting
// another.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/tweens/Tween.h"

#define TWEEN_FILL_FIELDS                                                                                           \
    HOST_FIELD(m_duration), HOST_FIELD(m_retractDuration), HOST_FIELD(m_updateType), HOST_FIELD(m_ignoreTimeScale), \
        HOST_FIELD(m_ease), HOST_FIELD(m_onUpdate), HOST_FIELD(m_onEasedUpdate)

namespace Fennic::Solvane::Indicator {

class TweenFill {
public:
    /// The fill levels of an empty and of a full gauge.
    static constexpr float MIN_TIME = 0;
    static constexpr float MAX_TIME = 1;

    Host::TweenStep UpdateType() const { return m_updateType; }
    Host::Ease EaseType() const { return m_ease; }

    /// The seconds of filling that the current level stands for, the seconds until it is full, and the seconds to
    /// retract it.
    float ElapsedDuration() const { return m_duration * m_currentTime; }
    float RemainingDuration() const { return m_duration * (MAX_TIME - m_currentTime); }
    float RemainingRetractDuration() const { return m_retractDuration * m_currentTime; }

protected:
    ~TweenFill() = default;

    /// Both start a tween and return it. `gauge` is the derived object itself; the tween ends when it is destroyed.
    Host::Tween StartFilling(Host::Object& gauge) { return StartTween(gauge, MAX_TIME, RemainingDuration()); }
    Host::Tween StartRetracting(Host::Object& gauge) { return StartTween(gauge, MIN_TIME, RemainingRetractDuration()); }

    float m_duration = 1;            // seconds from empty to full
    float m_retractDuration = 0.5f;  // seconds from full to empty
    Host::TweenStep m_updateType = Host::TweenStep::Normal;
    bool m_ignoreTimeScale = false;
    Host::Ease m_ease = Host::Ease::InOutCubic;  // affects only the value that `m_onEasedUpdate` passes
    Host::AuthoredEvent<float> m_onUpdate;
    Host::AuthoredEvent<float> m_onEasedUpdate;

    float m_currentTime = MIN_TIME;  // the linear fill level

private:
    Host::Tween StartTween(Host::Object& gauge, float end, float seconds);
};

}  // namespace Fennic::Solvane::Indicator
