// A countdown that its owner updates in each frame. Observables report its progress:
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
    /// Starts or restarts the countdown with `duration` seconds. A duration of 0 or less leaves the timer inactive.
    void StartTimer(float duration);

    /// Advances an active timer by `delta` seconds. It becomes inactive when its time is up.
    void Update(float delta);

    /// Stops the timer at this rate, and publishes the rate as an update.
    void Disable(float ratio);
    void DisableWithCurrentRate() { Disable(CurrentRate()); }

    float CurrentRate() const { return m_timer.Rate(); }
    float RemainingTime() const { return m_timer.RemainingTime(); }
    bool IsTimeUp() const { return m_timer.IsTimeUp(); }

    /// Emits the rate after each update.
    Host::Observable<float> OnUpdatedAsObservable() const { return m_onUpdated; }

    /// Emits the rate 1 when the time is up, after the last update. This happens once per start.
    Host::Observable<float> OnTimeupAsObservable() const { return m_onTimeup; }

private:
    bool m_isActive = false;
    Timer m_timer;
    Host::Subject<float> m_onUpdated;
    Host::Subject<float> m_onTimeup;
};

}  // namespace Fennic::Solvane::UI::TimeLimit
