// Counts seconds up to a length:
//
//     m_limit.Update(Host::Clock::FrameTime());
//     m_gauge->SetFill(m_limit.Rate());
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/Task.h"
#include "host/objects/types/Type.h"

namespace Fennic {

class Timer {
    HOST_TYPE(Timer, void, HOST_FIELD(_currentTime), HOST_FIELD(_duration))

public:
    Timer() = default;
    explicit Timer(float duration) : _duration(duration) {}

    float CurrentTime() const { return _currentTime; }
    float Duration() const { return _duration; }

    /// Sets the duration. The elapsed time stays as it is.
    void SetDuration(float duration) { _duration = duration; }

    bool IsTimeUp() const { return _currentTime >= _duration; }
    float RemainingTime() const;

    /// The elapsed share of the duration, from 0 to 1. It is 1 if the duration is 0.
    float Rate() const;
    void SetRate(float rate);

    /// Adds `delta` seconds, which may be negative. The elapsed time stays between 0 and the duration.
    void Update(float delta);
    void Reset() { _currentTime = 0; }
    void ForceTimeup() { _currentTime = _duration; }

    /// Advances the timer in each frame until the time is up. The timer has to exist until the task ends.
    Host::Task<> DoAsync(Host::FramePoint timing = Host::FramePoint::Update, Host::CancellationToken ct = {});

private:
    float _currentTime = 0;
    float _duration = 0;
};

}  // namespace Fennic
