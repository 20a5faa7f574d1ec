// Components that turn what happens on a guarded stage into authored events: what a guard has to say, how far the exit
// has opened, and the first use of a throwable.
//
//     { "$type": "St01EnemyEventEmitter", "m_reactSoundCount": 2,
//       "m_eventOnReactSound": [ { "to": "#lines", "call": "DoAction", "pass": true } ] }
//
// Play lines during a run in parallel. A normal sequence stops the player, holds gauges back and swallows a time-up.
#pragma once

#include "game/stealth_npc/stealth/guards/EnemyStatusUI.h"
#include "game/stealth_npc/stealth/run/IStealthGameManager.h"
#include "host/objects/AuthoredEvent.h"

namespace Fennic::InteractableObject {
class InteractableObject;
}

namespace Fennic::Solvane::Indicator {
class TweenFillableIndicator;
}

namespace Fennic::Solvane::Stealth {

/// The voice of one guard. An event with a count passes a random line from 0 to count - 1, never the same twice in a
/// row unless there is only one. With a count of 0 it is not raised.
class St01EnemyEventEmitter final : public BaseEnemyWatcher {
    HOST_TYPE(St01EnemyEventEmitter, BaseEnemyWatcher, HOST_FIELD(m_idleCount), HOST_FIELD(m_idleInterval),
              HOST_FIELD(m_eventOnIdle), HOST_FIELD(m_wanderCount), HOST_FIELD(m_wanderInterval),
              HOST_FIELD(m_eventOnWander), HOST_FIELD(m_reactSoundCount), HOST_FIELD(m_eventOnReactSound),
              HOST_FIELD(m_eventOnMissed), HOST_FIELD(m_noticedCount), HOST_FIELD(m_eventOnPlayerNoticed),
              HOST_FIELD(m_eventOnFirstPlayerNoticed), HOST_FIELD(m_eventOnAttack), HOST_FIELD(m_eventOnDamaged),
              HOST_INJECT(m_gameManager))

private:
    using LineEvent = Host::AuthoredEvent<int>;

    void OnStarted() override;
    void OnFrame() override;
    void InternalOnEnemyTargetChanged(News news) override;
    void PlayRandom(const LineEvent& event, int count, int& lastIndex);
    void NoteTalk();

    // Chatter during a run, after so many seconds of silence of all guards: idle until he first sees the player, and
    // from then on wandering, while he is calm.
    int m_idleCount = 0;
    float m_idleInterval = 0;
    LineEvent m_eventOnIdle;
    int m_wanderCount = 0;
    float m_wanderInterval = 0;
    LineEvent m_eventOnWander;

    int m_reactSoundCount = 0;
    LineEvent m_eventOnReactSound;
    Host::AuthoredEvent<> m_eventOnFirstPlayerNoticed;
    int m_noticedCount = 0;
    LineEvent m_eventOnPlayerNoticed;  // each later time
    Host::AuthoredEvent<> m_eventOnMissed;
    LineEvent m_eventOnAttack;  // when he begins to aim; passes how often he has aimed before
    Host::AuthoredEvent<> m_eventOnDamaged;
    Host::Ref<IStealthGameManager> m_gameManager;

    int m_lastIndexIdle = -1;
    int m_lastIndexWander = -1;
    int m_lastIndexReactSound = -1;
    int m_lastIndexNoticed = -1;
    int m_attackCount = 0;
    bool m_beforePlayerNoticed = true;
    float m_lastEnemyTalkTime = 0;  // when any guard was last heard, by the stealth clock
};

/// Reports when a gauge is half full and when it is full, each only once. Content passes the gauge's `m_onEasedUpdate`
/// to `EasedUpdate`.
class St01ExitPanel final : public Host::Component {
    HOST_TYPE(St01ExitPanel, Host::Component, HOST_FIELD(m_indicator), HOST_FIELD(m_eventOnHalfPosition),
              HOST_FIELD(m_eventOnFullPosition), HOST_OPERATION(Play), HOST_OPERATION(Cancel),
              HOST_OPERATION(EasedUpdate))

public:
    void Play();

    /// Does nothing once the gauge has been half full.
    void Cancel();

    void EasedUpdate(float value);

private:
    Host::Ref<Indicator::TweenFillableIndicator> m_indicator;
    Host::AuthoredEvent<> m_eventOnHalfPosition;
    Host::AuthoredEvent<> m_eventOnFullPosition;
    bool m_success = false;
    bool m_complete = false;
};

/// Reports the first time that any of the listed throwables is picked up, and the first time that one is let go.
class St01ItemEventEmitter final : public Host::Component {
    HOST_TYPE(St01ItemEventEmitter, Host::Component, HOST_FIELD(m_throwables), HOST_FIELD(m_eventOnGetThrowable),
              HOST_FIELD(m_eventOnThrowThrowable))

private:
    void OnCreated() override;

    std::vector<Host::Ref<InteractableObject::InteractableObject>> m_throwables;
    Host::AuthoredEvent<> m_eventOnGetThrowable;
    Host::AuthoredEvent<> m_eventOnThrowThrowable;
    bool m_isThrowableGrabFirst = true;
    bool m_isThrowableReleaseFirst = true;
};

}  // namespace Fennic::Solvane::Stealth
