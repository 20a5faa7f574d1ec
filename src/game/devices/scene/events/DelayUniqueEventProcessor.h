// Combines a quick series of requests into one reaction. The reaction runs when a whole delay has passed without a new
// request, and gets the value of the last one:
//
//     DelayUniqueEventProcessor<float> save(dueTime, lastValue, clock, delay, isUnscaled, timing, reaction);
//     save.Run(volume);                               // in every frame of a drag; `reaction` runs once, after it
//
// The owner provides the clock, the delay and the storage for the state. DelayUniqueEvent.h has the scene component.
#pragma once

#include "foundation/core/IHolder.h"
#include "foundation/core/IRunner.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

#include <limits>
#include <memory>

namespace Fennic::Solvane::Event {

template <class T>
class DelayUniqueEventProcessor final : public Module::Generic::IRunner<T> {
    template <class Value>
    using Holder = std::shared_ptr<Module::Generic::IHolder<Value>>;
    template <class Value>
    using Variable = std::shared_ptr<Module::Generic::IVariable<Value>>;
    using Reaction = std::shared_ptr<Module::Generic::IRunner<T>>;

public:
    /// The due time while no reaction is pending.
    static constexpr float IDLE_TIME = std::numeric_limits<float>::max();

    /// `eventTime` stores the due time, in seconds on the clock `timer`, and `eventValue` the value of the last
    /// request. `ignoreTimeScale` makes the waits use real time, and `timing` is the point of the frame at which they
    /// end.
    DelayUniqueEventProcessor(Variable<float> eventTime, Variable<T> eventValue, Holder<float> timer,
                              Holder<float> delaySeconds, Holder<bool> ignoreTimeScale, Holder<Host::FramePoint> timing,
                              Reaction delayedEvent)
        : m_eventTimeVariable(std::move(eventTime)),
          m_eventValueVariable(std::move(eventValue)),
          m_timer(std::move(timer)),
          m_delaySecondsHolder(std::move(delaySeconds)),
          m_ignoreTimeScaleHolder(std::move(ignoreTimeScale)),
          m_timingHolder(std::move(timing)),
          m_delayedEvent(std::move(delayedEvent)) {
        ResetInternal();
    }
    DelayUniqueEventProcessor(const DelayUniqueEventProcessor&) = delete;
    DelayUniqueEventProcessor& operator=(const DelayUniqueEventProcessor&) = delete;
    ~DelayUniqueEventProcessor() override { Dispose(); }

    /// Whether a reaction is pending.
    bool IsRunning() const { return m_eventTimeVariable->Value() < IDLE_TIME; }

    /// Requests the reaction for one delay from now, and postpones one that is pending. A request from inside the
    /// reaction starts a new delay.
    void Run(T value) override {
        const bool wasRunning = IsRunning();
        const float delay = m_delaySecondsHolder->Value();
        m_eventTimeVariable->SetValue(m_timer->Value() + delay);
        m_eventValueVariable->SetValue(std::move(value));
        if (!wasRunning) {
            RunAsync(delay).Forget();
        }
    }

    /// Cancels the pending reaction. No reaction runs after this call.
    void Dispose() { m_cancellationTokenSource.Cancel(); }

private:
    Host::Task<> RunAsync(float delay) {
        float remaining = delay;
        do {
            co_await WaitAsync(remaining);
            remaining = m_eventTimeVariable->Value() - m_timer->Value();
        } while (remaining > Host::Clock::Tolerance);
        T value = m_eventValueVariable->Value();
        ResetInternal();
        Reaction(m_delayedEvent)->Run(std::move(value));  // the copy lets the reaction destroy the processor
    }

    Host::Task<> WaitAsync(float seconds) const {
        return Host::Delay(seconds, m_cancellationTokenSource.Token(),
                           {.isUnscaled = m_ignoreTimeScaleHolder->Value(), .point = m_timingHolder->Value()});
    }

    void ResetInternal() {
        m_eventTimeVariable->SetValue(IDLE_TIME);
        m_eventValueVariable->SetValue(T());
    }

    Variable<float> m_eventTimeVariable;
    Variable<T> m_eventValueVariable;
    Holder<float> m_timer;
    Holder<float> m_delaySecondsHolder;
    Holder<bool> m_ignoreTimeScaleHolder;
    Holder<Host::FramePoint> m_timingHolder;
    Reaction m_delayedEvent;
    Host::CancellationSource m_cancellationTokenSource;
};

}  // namespace Fennic::Solvane::Event
