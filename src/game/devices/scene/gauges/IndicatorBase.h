// A gauge that fills while the player keeps doing something, and reports when it is full. Callers only make requests:
//
//     m_gauge->Play();                // the hand has arrived
//     m_gauge->Cancel();              // the hand has left
//     m_gauge->ResetCompletion();     // a full gauge may be filled again
//
// The mediator (IndicatorMediatorBase.h) updates every enabled gauge once per frame, and decides when it may start and
// complete. A disabled gauge keeps its state and its requests. TweenFillableIndicator.h has the gauge that scenes
// place.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::Indicator {

/// The update order of gauges and of their mediator. Both run after ordinary components, which make the requests.
inline constexpr int INDICATOR_ORDER = 10;
inline constexpr int INDICATOR_MEDIATOR_ORDER = 11;

class IndicatorBase : public Host::Component {
    HOST_TYPE(IndicatorBase, Host::Component, HOST_FIELD(m_delayTime), HOST_FIELD(m_parallelable),
              HOST_FIELD(m_startsByClick), HOST_OPERATION(Play), HOST_OPERATION(Cancel), HOST_OPERATION(ForceCancel),
              HOST_OPERATION(ResetCompletion), HOST_OPERATION(CancelPlayRequest), HOST_ORDER(INDICATOR_ORDER))

public:
    HOST_INNER_ENUM(State, Idle, Playing, Complete)

    State CurrentState() const { return m_state; }
    bool IsCompleted() const { return m_state == State::Complete; }

    /// Whether the gauge may start and complete while a normal sequence or a sub quest plays.
    bool Parraleable() const { return m_parallelable; }

    // ---- Requests, which the mediator's next update handles: first play, then cancel ----
    // A start event that calls `Play`, and a cancel event that calls `Cancel`, has no effect.

    /// Fills the gauge from its current level, once the mediator allows it and the delay has passed. A completed gauge
    /// ignores the request.
    void Play() { m_playRequested = true; }

    /// Drops a play request and retracts the fill. A completed gauge stays completed.
    void Cancel() { m_cancelRequested = true; }

    /// Does the same as `Cancel`, but also for a completed gauge.
    void ForceCancel() { m_forceCancelRequested = true; }

    // ---- Immediate changes ----

    /// Makes the gauge idle and empty. Until then a completed gauge counts as playing, and the dream system stays
    /// blocked.
    void ResetCompletion();

    /// Drops a play request, and resets the delay. Raises no event.
    void CancelPlayRequest();

    // ---- For the mediator ----

    /// Handles the requests, and registers the gauge for completion when it is full.
    void UpdateIndicator();
    void Complete();

protected:
    IndicatorBase() = default;

    virtual void OnPlay() = 0;
    virtual void OnCancel() = 0;
    virtual void OnResetCompletion() = 0;
    virtual void OnComplete() = 0;

    /// Whether the gauge is full.
    virtual bool CheckCompletable() const = 0;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void UpdatePlayRequest();
    bool UpdatePlayStartable();
    bool StartsByClick() const;
    bool IsWaitingForClick();
    static bool HasPointerComeSince(std::int64_t frame);
    void UpdateCancelRequest();
    void UpdateComplete();

    float m_delayTime = -1;  // seconds from the first update that allows the start, or from the click; -1 for no delay
    bool m_parallelable = false;

    /// Whether a player with a mouse has to click: his pointer also comes to things that he only looks at. If the gauge
    /// becomes startable under the resting pointer, a click counts only after the pointer has left it once. Until then
    /// he can hold the button instead.
    bool m_startsByClick = false;

    bool m_playRequested = false;
    bool m_cancelRequested = false;
    bool m_forceCancelRequested = false;
    std::int64_t m_clickedIn = -1;  // the frame of his last click while the gauge could start
    std::int64_t m_closedIn = -1;   // the last frame in which it could not
    float m_secondsHeld = 0;        // since that click, while the button is down
    float m_timer = 0;              // seconds of the delay that have passed
    State m_state = State::Idle;
};

}  // namespace Fennic::Solvane::Indicator
