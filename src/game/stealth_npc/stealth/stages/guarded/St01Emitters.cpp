/*
 * Turns a guard's state, a gauge's progress and the handling of throwables into authored events.
 * The guard's voice reacts to news and to its enemy's damage and attacks, and fills long silences
 * in `OnFrame`. All voices share one silence, since `NoteTalk` resets the time of every emitter in
 * the scene. The exit and the throwables use flags that are never reset, so each of their events
 * is raised once at most.
 */
#include "game/stealth_npc/stealth/stages/guarded/St01Emitters.h"

#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "host/base/Random.h"

namespace Fennic::Solvane::Stealth {
namespace {

void InvokeOnce(bool& isFirst, const Host::AuthoredEvent<>& event) {
    // The flag is cleared before the event is raised, so a listener that leads back here does not
    // raise it twice.
    if (std::exchange(isFirst, false)) {
        event.Invoke();
    }
}

}  // namespace

// ---- A guard's voice ----

void St01EnemyEventEmitter::OnStarted() {
    BaseEnemyWatcher::OnStarted();
    m_enemy->OnDamagedAsObservable()
        .Subscribe([this] {
            m_lastAwareness = LevelAwarenessType::Missed;  // so that he does not also say that he has lost his target
            NoteTalk();
            m_eventOnDamaged.Invoke();
        })
        .AddTo(this);
    m_enemy->OnPreAttackAsObservable()
        .Subscribe([this] {
            NoteTalk();
            // The first attack passes 0, the second 1.
            m_eventOnAttack.Invoke(m_attackCount++);
        })
        .AddTo(this);
}

void St01EnemyEventEmitter::OnFrame() {
    if (StealthTimeManager::IsPaused() || !m_gameManager->IsInProgress() || m_enemy->IsDead()) {
        return;
    }
    const float silence = StealthTimeManager::Time() - m_lastEnemyTalkTime;
    // Both kinds of chatter measure the same silence, but the flag lets only one apply. It falls
    // for good at the first `News::Attack`.
    if (m_beforePlayerNoticed && silence > m_idleInterval) {
        PlayRandom(m_eventOnIdle, m_idleCount, m_lastIndexIdle);
    } else if (!m_beforePlayerNoticed && silence > m_wanderInterval && m_lastAwareness < LevelAwarenessType::Look) {
        PlayRandom(m_eventOnWander, m_wanderCount, m_lastIndexWander);
    }
}

void St01EnemyEventEmitter::InternalOnEnemyTargetChanged(News news) {
    if (news == News::Missed) {
        m_eventOnMissed.Invoke();
    } else if (news == News::Noticed) {
        PlayRandom(m_eventOnReactSound, m_reactSoundCount, m_lastIndexReactSound);
    } else if (news == News::Attack) {
        NoteTalk();
        if (std::exchange(m_beforePlayerNoticed, false)) {
            m_eventOnFirstPlayerNoticed.Invoke();
        } else {
            PlayRandom(m_eventOnPlayerNoticed, m_noticedCount, m_lastIndexNoticed);
        }
    }
}

void St01EnemyEventEmitter::PlayRandom(const LineEvent& event, int count, int& lastIndex) {
    if (count > 0) {
        const int drawn = Host::Random::Int(0, count);
        // A repeated draw moves on to the next line: with a count of 3, drawing 2 after 2 gives 0.
        // With a count of 1 the result is 0 again.
        lastIndex = drawn == lastIndex ? (drawn + 1) % count : drawn;
        NoteTalk();
        event.Invoke(lastIndex);
    }
}

// Nobody muses while another guard calls or shoots.
void St01EnemyEventEmitter::NoteTalk() {
    for (const auto& voice : Host::SceneObject::FindAll<St01EnemyEventEmitter>()) {
        voice->m_lastEnemyTalkTime = StealthTimeManager::Time();
    }
}

// ---- The exit ----

void St01ExitPanel::Play() {
    m_indicator->Play();
}

void St01ExitPanel::Cancel() {
    // Past the half the opening can no longer be called off.
    if (!m_success) {
        m_indicator->Cancel();
    }
}

void St01ExitPanel::EasedUpdate(float value) {
    // The two checks are independent, so a jump from 0.4 to 1 raises both events, the half first.
    // A value of exactly 0.5 does not count yet.
    if (value > 0.5f && !std::exchange(m_success, true)) {
        m_eventOnHalfPosition.Invoke();
    }
    if (value > 0.99f && !std::exchange(m_complete, true)) {
        m_eventOnFullPosition.Invoke();
    }
}

// ---- The throwables ----

void St01ItemEventEmitter::OnCreated() {
    // All throwables share the two flags, so picking up a second one raises nothing more.
    for (const auto& throwable : m_throwables) {
        throwable->SelectEntered()
            .Add([this] { InvokeOnce(m_isThrowableGrabFirst, m_eventOnGetThrowable); })
            .AddTo(this);
        throwable->SelectExited()
            .Add([this] { InvokeOnce(m_isThrowableReleaseFirst, m_eventOnThrowThrowable); })
            .AddTo(this);
    }
}

}  // namespace Fennic::Solvane::Stealth
