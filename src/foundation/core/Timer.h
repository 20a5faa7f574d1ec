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

    /// The time that has passed stays as it is.
    void SetDuration(float duration) { _duration = duration; }

    bool IsTimeUp() const { return _currentTime >= _duration; }
    float RemainingTime() const;

    /// From 0 to 1; 1 for a timer without length, which is up.
    float Rate() const;
    void SetRate(float rate);

    /// Goes on by so many seconds, or back, but neither past the end nor below 0.
    void Update(float delta);
    void Reset() { _currentTime = 0; }
    void ForceTimeup() { _currentTime = _duration; }

    /// Goes on with each frame until the time is up. The timer has to live for as long.
    Host::Task<> DoAsync(Host::FramePoint timing = Host::FramePoint::Update, Host::CancellationToken ct = {});

private:
    float _currentTime = 0;
    float _duration = 0;
};

}  // namespace Fennic
