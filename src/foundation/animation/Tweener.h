// A value that moves from a start to an end, one run at a time:
//
//     Tweener<Host::Color> m_clearColor{Host::Lerp, ColorDefine::Black, TweenerCancelType::JunpToEnd};
//     co_await m_clearColor.DoAsync(ColorDefine::White, 2);
//     m_clearColor.ForceSetValue(ColorDefine::Black);
//
// In the last step, the amount may be slightly above 1, so the interpolation function should limit it.
#pragma once

#include "host/base/Errors.h"
#include "host/base/TypeText.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <fmt/format.h>

#include <functional>
#include <typeinfo>

namespace Fennic {

/// What happens to the value when a run is cancelled: it stays as it is, or jumps to the end.
HOST_ENUM(TweenerCancelType, Remain, JunpToEnd)

template <class T>
class Tweener {
public:
    /// Returns the value between `start` and `end` at an amount from 0 to 1.
    using TweenMethod = std::function<T(const T& start, const T& end, float amount)>;

    explicit Tweener(TweenMethod tweenMethod, T initialValue = {},
                     TweenerCancelType cancelType = TweenerCancelType::Remain)
        : m_lerpFunction(std::move(tweenMethod)),
          m_reactiveValue(initialValue),
          m_startValue(initialValue),
          m_endValue(initialValue),
          m_autoCancelType(cancelType) {}
    Tweener(const Tweener&) = delete;
    Tweener& operator=(const Tweener&) = delete;
    ~Tweener() { m_cancelling.Cancel(); }

    const T& Value() const { return m_reactiveValue.Value(); }
    Host::ReadOnlyValue<T> ReactiveValue() const { return m_reactiveValue.ReadOnly(); }

    /// Whether a run is active. A cancelled run is active until its next step.
    bool IsActive() const { return !m_run.IsDone(); }

    const T& StartValue() const { return m_startValue; }
    const T& EndValue() const { return m_endValue; }
    float CurrentTime() const { return m_currentTime; }
    float Duration() const { return m_duration; }
    float RemainingTime() const { return m_duration - m_currentTime; }
    float TimeRate() const { return m_currentTime / m_duration; }

    TweenerCancelType AutoCancelType() const { return m_autoCancelType; }
    void SetAutoCancelType(TweenerCancelType type) { m_autoCancelType = type; }

    /// Moves the value to `end`, from its current state or from `start`, in `duration` seconds, with one step in each
    /// frame. Cancels the previous run. With a duration of 0, the value is set at once.
    Host::Task<> DoAsync(T end, float duration, Host::FramePoint timing = Host::FramePoint::Update,
                         Host::CancellationToken token = {}) {
        return DoAsync(T(Value()), std::move(end), duration, timing, std::move(token));
    }
    Host::Task<> DoAsync(T start, T end, float duration, Host::FramePoint timing = Host::FramePoint::Update,
                         Host::CancellationToken token = {}) {
        if (m_isDisposed) {
            throw Host::DisposedException(fmt::format("Tweener<{}>", Host::FullTypeText(typeid(T))));
        }
        if (IsActive()) {
            Cancel();
        }
        m_currentTime = 0;
        m_duration = duration;
        m_endValue = std::move(end);
        if (duration <= 0) {
            m_startValue = m_endValue;
            m_reactiveValue.Set(m_endValue);
            return {};
        }
        m_startValue = std::move(start);
        m_cancelling = Host::CancellationSource::Linked(token);
        const Host::Task<> run = RunAsync(timing, m_cancelling.Token());
        m_run = run;
        m_reactiveValue.Set(m_startValue);  // whoever hears of it may begin the next run already
        return run;
    }

    /// Cancels the run. `AutoCancelType` says whether the value stays or jumps to the end of the last run, even if none
    /// is active.
    void Cancel() {
        m_cancelling.Cancel();
        switch (m_autoCancelType) {
            case TweenerCancelType::Remain:
                return;
            case TweenerCancelType::JunpToEnd:
                m_currentTime = m_duration;
                m_reactiveValue.Set(m_endValue);
                return;
        }
        throw Host::ArgumentOutOfRangeException("AutoCancelType", Host::EnumText(m_autoCancelType),
                                                "Unexpected AutoCancelType");
    }

    /// Cancels the run and sets the value, whatever `AutoCancelType` says.
    void ForceSetValue(T value) {
        m_cancelling.Cancel();
        m_reactiveValue.Set(std::move(value));
    }

    /// Cancels the run, and completes the stream of values.
    void Dispose() {
        m_isDisposed = true;
        m_cancelling.Cancel();
        m_reactiveValue.Dispose();
    }

private:
    // Touches nothing after its last value, or once it is cancelled: whoever listens may begin another run, or end the
    // tweener.
    Host::Task<> RunAsync(Host::FramePoint timing, Host::CancellationToken token) {
        for (bool isOver = false; !isOver;) {
            co_await Host::NextFrame(timing, token);
            m_currentTime += Host::Clock::FrameTime();
            isOver = m_currentTime >= m_duration;
            m_reactiveValue.Set(m_lerpFunction(m_startValue, m_endValue, TimeRate()));
        }
    }

    TweenMethod m_lerpFunction;
    Host::ReactiveValue<T> m_reactiveValue;
    T m_startValue;
    T m_endValue;
    float m_currentTime = 0;
    float m_duration = 0;
    TweenerCancelType m_autoCancelType;
    bool m_isDisposed = false;
    Host::CancellationSource m_cancelling;  // of the newest run
    Host::Task<> m_run;                     // the newest
};

}  // namespace Fennic
