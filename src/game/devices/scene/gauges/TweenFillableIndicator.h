// The gauge that scenes place: a fill from 0 to 1, which it hands to whatever draws it.
//
//     {"$type": "SimpleInteractable", "m_firstHoverEntered": [{"to": "#gauge", "call": "Play"}],
//                                     "m_lastHoverExited": [{"to": "#gauge", "call": "Cancel"}]},
//     {"$type": "TweenFillableIndicator", "m_duration": 0.8,
//      "m_onUpdate": [{"to": "#ring", "call": "SetFillAmount", "pass": true}],
//      "m_onComplete": [{"to": "#door", "call": "Open"}, {"to": "#gauge", "call": "ResetCompletion"}]}
//
// Filling and retracting go on from the present fill. A reset raises no update and stops no running tween, so whatever
// draws the fill listens to `m_onResetCompletion` as well.
#pragma once

#include "game/devices/scene/gauges/IndicatorBase.h"
#include "host/objects/AuthoredEvent.h"
#include "host/tweens/Tween.h"

#include <optional>

namespace Fennic::Solvane::Indicator {

class TweenFillableIndicator final : public IndicatorBase {
    HOST_TYPE(TweenFillableIndicator, IndicatorBase, HOST_FIELD(m_duration), HOST_FIELD(m_retractDuration),
              HOST_FIELD(m_updateType), HOST_FIELD(m_ignoreTimeScale), HOST_FIELD(m_ease), HOST_FIELD(m_onStart),
              HOST_FIELD(m_onUpdate), HOST_FIELD(m_onEasedUpdate), HOST_FIELD(m_onCancel), HOST_FIELD(m_onComplete),
              HOST_FIELD(m_onResetCompletion))

public:
    /// The fill of an empty gauge and of a full one.
    static constexpr float MIN_TIME = 0;
    static constexpr float MAX_TIME = 1;

    Host::TweenStep UpdateType() const { return m_updateType; }
    Host::Ease EaseType() const { return m_ease; }

    /// The seconds that the present fill stands for, that it lacks to be full, and that it would take to retract.
    float ElapsedDuration() const { return m_duration * m_currentTime; }
    float RemainingDuration() const { return m_duration * (MAX_TIME - m_currentTime); }
    float RemainingRetractDuration() const { return m_retractDuration * m_currentTime; }

protected:
    void OnPlay() override;
    void OnCancel() override;
    void OnResetCompletion() override;
    void OnComplete() override;
    bool CheckCompletable() const override;

private:
    void KillTween();
    void StartTween(float fill, float seconds);
    void OnUpdateInternal(float fill);

    float m_duration = 1;            // seconds from empty to full
    float m_retractDuration = 0.5f;  // seconds from full to empty
    Host::TweenStep m_updateType = Host::TweenStep::Normal;
    bool m_ignoreTimeScale = false;
    Host::Ease m_ease = Host::Ease::InOutCubic;  // bends what `m_onEasedUpdate` passes, and nothing else
    Host::AuthoredEvent<> m_onStart;
    Host::AuthoredEvent<float> m_onUpdate;
    Host::AuthoredEvent<float> m_onEasedUpdate;
    Host::AuthoredEvent<> m_onCancel;  // also when the gauge was idle
    Host::AuthoredEvent<> m_onComplete;
    Host::AuthoredEvent<> m_onResetCompletion;

    std::optional<Host::Tween> m_tween;  // optional, because a tween that never ran would read as one that has ended
    float m_currentTime = MIN_TIME;      // the linear fill
};

}  // namespace Fennic::Solvane::Indicator
