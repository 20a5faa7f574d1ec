// A countdown that its owner advances, and that reports to whoever shows it:
//
//     m_timer.OnTimeupAsObservable().Subscribe([this] { GiveUp(); }).AddTo(this);
//     m_timer.StartTimer(10);
//     m_timer.Update(Host::Clock::FrameTime());       // in each frame
//
// A rate is the share of the time that has passed, from 0 to 1.
#pragma once

#include "foundation/core/Timer.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::UI::TimeLimit {

class UITimer {
public:
    /// Counts `duration` seconds from the beginning. A duration of 0 or less leaves the timer inactive.
    void StartTimer(float duration);

    /// Advances an active timer by so many seconds. It becomes inactive when its time is up.
    void Update(float delta);

    /// Stops the timer at this rate, and publishes the rate as an update.
    void Disable(float ratio);
    void DisableWithCurrentRate() { Disable(CurrentRate()); }

    float CurrentRate() const { return m_timer.Rate(); }
    float RemainingTime() const { return m_timer.RemainingTime(); }
    bool IsTimeUp() const { return m_timer.IsTimeUp(); }

    /// The rate after each step.
    Host::Observable<float> OnUpdatedAsObservable() const { return m_onUpdated; }

    /// The rate 1, once for each start, after the last update.
    Host::Observable<float> OnTimeupAsObservable() const { return m_onTimeup; }

private:
    bool m_isActive = false;
    Timer m_timer;
    Host::Subject<float> m_onUpdated;
    Host::Subject<float> m_onTimeup;
};

}  // namespace Fennic::Solvane::UI::TimeLimit
