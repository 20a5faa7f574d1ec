// The progress of reading one object. A `PsychometryPlayer` lets it rise and fall, and its events show it:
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
    /// Both may be called in every frame. They invoke their event each time, but do not restart a tween that already
    /// runs in their direction.
    void Play() override;
    void Cancel() override;

    float ProgressRate() const override { return m_currentTime; }
    bool IsCompleted() const override { return m_isCompleted; }

    /// Sets the progress to 0 without invoking the update event. A running tween goes on.
    void ResetCompletion() override;

protected:
    void OnStarted() override { m_onReset.Invoke(); }

private:
    /// Sets the direction and stops a tween that runs in the other one. Returns whether a new tween must be started.
    bool TurnTo(bool isFilling);
    void Complete();

    Host::AuthoredEvent<> m_onReset;  // invoked when the progress is back at 0, and once at the start
    Host::AuthoredEvent<> m_onResume;
    Host::AuthoredEvent<> m_onCancel;
    Host::AuthoredEvent<> m_onCompletion;

    Host::Tween m_tween;
    bool m_isFilling = false;  // whether the tween raises the progress
    bool m_isCompleted = false;
};

}  // namespace Fennic::Solvane::Psychometry::Impl
