// The progress of one thing's read. A `PsychometryPlayer` fills and retracts it, and its events show that:
//
//     { "$type": "PsychometryIndicator", "m_duration": 1,
//       "m_onUpdate": [ { "to": "#ring", "call": "SetFillAmount", "pass": true } ],
//       "m_onCompletion": [ { "to": "#thing", "call": "Run" } ] }
#pragma once

#include "game/devices/scene/gauges/TweenFill.h"
#include "game/exploration/psychometry/PsychometryBases.h"

namespace Fennic::Solvane::Psychometry::Impl {

class PsychometryIndicator final : public PsychometryIndicatorBase, public Indicator::TweenFill {
    HOST_TYPE(PsychometryIndicator, PsychometryIndicatorBase, TWEEN_FILL_FIELDS, HOST_FIELD(m_onReset),
              HOST_FIELD(m_onResume), HOST_FIELD(m_onCancel), HOST_FIELD(m_onCompletion))

public:
    /// Both may be called in every frame: they raise their event, and let a tween that goes their way run on.
    void Play() override;
    void Cancel() override;

    float ProgressRate() const override { return m_currentTime; }
    bool IsCompleted() const override { return m_isCompleted; }

    /// Empties the progress without an update event. It does not stop a running tween.
    void ResetCompletion() override;

protected:
    void OnStarted() override { m_onReset.Invoke(); }

private:
    /// Returns whether a tween has to be started for that way. One that goes the other way is stopped.
    bool TurnTo(bool isFilling);
    void Complete();

    Host::AuthoredEvent<> m_onReset;  // the progress is back at 0; also once at the start
    Host::AuthoredEvent<> m_onResume;
    Host::AuthoredEvent<> m_onCancel;
    Host::AuthoredEvent<> m_onCompletion;

    Host::Tween m_tween;
    bool m_isFilling = false;  // which way that tween goes
    bool m_isCompleted = false;
};

}  // namespace Fennic::Solvane::Psychometry::Impl
