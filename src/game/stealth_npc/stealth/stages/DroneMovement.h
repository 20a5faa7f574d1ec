// A drone that hovers in one place as a sentry. It turns from one look target to the next and rests at each. It has no
// senses: an area tells it when to turn to the player and fire once. Its animator's chart needs the bool "IsMoving" and
// the trigger "Shoot".
#pragma once

#include "game/stealth_npc/stealth/run/IStealthPlayer.h"
#include "game/stealth_npc/stealth/stages/TimedTurn.h"

namespace Fennic::Solvane::Stealth {

class EnemyAttack;

class DroneMovement final : public Host::Component {
    HOST_TYPE(DroneMovement, Host::Component, HOST_FIELD(m_restDuration), HOST_FIELD(m_rotateDuration),
              HOST_FIELD(m_aimDuration), HOST_FIELD(m_lookAtTargets), HOST_FIELD(m_hideLaserSightWhenRotating),
              HOST_FIELD(m_laserSight), HOST_FIELD(m_enemyAttack), HOST_FIELD(m_shootTarget), HOST_FIELD(m_animator),
              HOST_INJECT(m_stealthPlayer), HOST_OPERATION(StartAimPlayer), HOST_OPERATION(Shoot))

public:
    /// Breaks off what it does, turns to the player and shoots. Then it turns at once to its next look target.
    void StartAimPlayer();

    /// Fires at `m_shootTarget`, unless something is in the way.
    void Shoot();

    /// Whether it turns, be it to a look target or to the player.
    bool IsRotating() const { return m_isRotating; }
    bool IsAimingPlayer() const { return m_isAimingPlayer; }

    /// The look target at which it rests, or to which it turns. Empty when it has none.
    Host::Ref<Host::Transform> CurrentLookAt() const;

private:
    void OnStarted() override { m_startRestTime = StealthTimeManager::Time(); }
    void OnFrame() override;
    void BeginTurn(const Host::Ref<Host::Transform>& target);
    void EndTurn();

    float m_restDuration = 0;  // in seconds, as the next two
    float m_rotateDuration = 0;
    float m_aimDuration = 0;
    std::vector<Host::Ref<Host::Transform>> m_lookAtTargets;  // the drone must be authored facing the first
    bool m_hideLaserSightWhenRotating = false;
    Host::Ref<Host::Transform> m_laserSight;
    Host::Ref<EnemyAttack> m_enemyAttack;
    Host::Ref<Host::Transform> m_shootTarget;
    Host::Ref<Host::StateAnimator> m_animator;
    Host::Ref<IStealthPlayer> m_stealthPlayer;

    std::size_t m_currentTargetIndex = 0;
    float m_startRestTime = 0;
    TimedTurn m_turn;
    Host::Ref<Host::Transform> m_rotateTarget;
    bool m_isRotating = false;
    bool m_isAimingPlayer = false;
};

}  // namespace Fennic::Solvane::Stealth
