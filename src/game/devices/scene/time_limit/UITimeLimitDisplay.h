// A countdown panel: a gauge that shrinks, two digits, and an event when the time is up. Start from the template
// "Controls/Countdown":
//
//     "m_eventRestChangedToDown": [ { "to": "#countdown", "call": "Open" } ]
//
// It counts down only once. It stands still during any pause. If the time runs out during a normal sequence, no event
// is raised.
#pragma once

#include "game/devices/scene/time_limit/UITimer.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Host {
class Sprite;
class SpriteVisual;
class StateAnimator;
}  // namespace Host

namespace Fennic::Solvane::UI::TimeLimit {

class UITimerGauge;

/// Shows a number with two sprites, one for each digit. It shows 99 at first.
class UITimeLimitCountdown final : public Host::Component {
    HOST_TYPE(UITimeLimitCountdown, Host::Component, HOST_FIELD(m_numberDigitOne), HOST_FIELD(m_numberDigitTwo),
              HOST_FIELD(m_numberSprites), HOST_OPERATION(SetNumber))

public:
    /// Shows a number from 0 to 99. Other numbers are clamped.
    void SetNumber(int number);

private:
    void OnCreated() override { SetNumber(99); }

    Host::Ref<Host::SpriteVisual> m_numberDigitOne;        // the units
    Host::Ref<Host::SpriteVisual> m_numberDigitTwo;        // the tens
    std::vector<Host::Ref<Host::Sprite>> m_numberSprites;  // all ten, from 0 to 9
};

class UITimeLimitDisplay final : public Host::Component {
    HOST_TYPE(UITimeLimitDisplay, Host::Component, HOST_FIELD(m_timerGauge), HOST_FIELD(m_countDown),
              HOST_FIELD(m_animator), HOST_FIELD(m_timeLimitDuration), HOST_FIELD(m_onTimeup),
              HOST_FIELD(m_paramTransition), HOST_FIELD(m_layerIndex), HOST_FIELD(m_isDeactivateOnStart),
              HOST_OPERATION(Open), HOST_OPERATION(Stop), HOST_OPERATION(PlayAnimation))

public:
    /// The values of the animator's integer parameter.
    HOST_INNER_ENUM(AnimationType, Open, Message, StartCountdown, End)

    /// Shows the panel, and starts or continues the countdown.
    void Open();

    /// Stops the countdown. The gauge and the digits stay as they are.
    void Stop() { m_isCounting = false; }

    void PlayAnimation(AnimationType type);

private:
    void OnStarted() override;
    void OnFrame() override;
    void SetupTimer();
    void OnTimeUp();

    Host::Ref<UITimerGauge> m_timerGauge;         // optional
    Host::Ref<UITimeLimitCountdown> m_countDown;  // optional
    Host::Ref<Host::StateAnimator> m_animator;
    float m_timeLimitDuration = 0;  // in seconds
    Host::AuthoredEvent<> m_onTimeup;
    std::string m_paramTransition = "Transition";
    int m_layerIndex = 0;                // unused
    bool m_isDeactivateOnStart = false;  // hides the panel until it is opened

    UITimer m_timer;
    bool m_isSetUp = false;
    bool m_isCounting = false;
};

}  // namespace Fennic::Solvane::UI::TimeLimit
