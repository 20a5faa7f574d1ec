// The gauge to place in scenes. It passes its fill level, from 0 to 1, to whatever draws it:
//
//     {"$type": "SimpleInteractable", "m_firstHoverEntered": [{"to": "#gauge", "call": "Play"}],
//                                     "m_lastHoverExited": [{"to": "#gauge", "call": "Cancel"}]},
//     {"$type": "TweenFillableIndicator", "m_duration": 0.8,
//      "m_onUpdate": [{"to": "#ring", "call": "SetFillAmount", "pass": true}],
//      "m_onComplete": [{"to": "#door", "call": "Open"}, {"to": "#gauge", "call": "ResetCompletion"}]}
//
// Filling and retracting start from the current level. A reset raises no update and stops no running tween, so whatever
// draws the gauge has to listen to `m_onResetCompletion` as well.
#pragma once

#include "game/devices/scene/gauges/IndicatorBase.h"
#include "game/devices/scene/gauges/TweenFill.h"

#include <optional>

namespace Fennic::Solvane::Indicator {

class TweenFillableIndicator final : public IndicatorBase, public TweenFill {
    HOST_TYPE(TweenFillableIndicator, IndicatorBase, TWEEN_FILL_FIELDS, HOST_FIELD(m_onStart), HOST_FIELD(m_onCancel),
              HOST_FIELD(m_onComplete), HOST_FIELD(m_onResetCompletion))

protected:
    void OnPlay() override;
    void OnCancel() override;
    void OnResetCompletion() override;
    void OnComplete() override;
    bool CheckCompletable() const override;

private:
    void KillTween();

    Host::AuthoredEvent<> m_onStart;
    Host::AuthoredEvent<> m_onCancel;  // raised even if the gauge was idle
    Host::AuthoredEvent<> m_onComplete;
    Host::AuthoredEvent<> m_onResetCompletion;

    std::optional<Host::Tween> m_tween;  // optional, because a tween that never ran looks like one that has ended
};

}  // namespace Fennic::Solvane::Indicator
