// A guard. He has a level of awareness and a target. Tasks, noises and the sight of the player raise the level.
// In each frame he turns to the target, walks there, and shoots when he can. Start from the template
// "Watchmen/Watchman".
//
//     guard->OnTargetChangedAsObservable().Subscribe([this](const auto& change) { Show(change.first); }).AddTo(this);
//
// He is active from the start of a stealth run to its end. His animator's chart needs the float "MoveZ" and the
// triggers "Damage", "Shot", "LeftRotation" and "RightRotation". An authored `SetActive` call on his object reaches
// this component, not the object.
#pragma once

#include "game/stealth_npc/stealth/guards/EnemyTaskContainer.h"
#include "game/stealth_npc/stealth/guards/IStealthEnemy.h"
#include "game/stealth_npc/stealth/run/IStealthGameManager.h"
#include "game/stealth_npc/stealth/run/IStealthPlayer.h"
#include "host/objects/Component.h"
#include "host/objects/Transform.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Stealth {

class BaseEnemyMovement;
class EnemyAttack;
class StealthSound;
class StealthSoundListener;

class StealthEnemy final : public Host::Component, public IStealthEnemy {
    HOST_TYPE(StealthEnemy, Host::Component, HOST_FIELD(m_movement), HOST_FIELD(m_attack), HOST_FIELD(m_sight),
              HOST_FIELD(m_soundListener), HOST_FIELD(m_animator), HOST_FIELD(m_objectsVisible),
              HOST_FIELD(m_soundDamage), HOST_FIELD(m_soundDeath), HOST_FIELD(m_stunLength), HOST_FIELD(m_speedWalk),
              HOST_FIELD(m_speedRun), HOST_FIELD(m_speedLooking), HOST_FIELD(m_maxTimeAttackMode),
              HOST_FIELD(m_turnDuration), HOST_FIELD(m_turnThreshold), HOST_FIELD(m_distanceClosing),
              HOST_FIELD(m_maxWarmupAttack), HOST_FIELD(m_frequenceAttack), HOST_FIELD(m_attackDelayLength),
              HOST_FIELD(m_attackTrackTimeMaxStanding), HOST_FIELD(m_attackTrackTimeMaxCrouch),
              HOST_FIELD(m_distractLength), HOST_FIELD(m_aimPlayerOffset), HOST_FIELD(m_minimalOffsetRate),
              HOST_INJECT(m_stealthGameManager), HOST_INJECT(m_player), HOST_OPERATION(SetActive),
              HOST_OPERATION(OnMenuForceStart), HOST_OPERATION(Respawn), HOST_OPERATION(Die), HOST_OPERATION(Damage),
              HOST_OPERATION(SetPlayer), HOST_OPERATION(AddSightTarget), HOST_OPERATION(SetIsSimpleMode),
              HOST_OPERATION(SetIsMoveAllowed), HOST_OPERATION(SetIsShootAllowed), HOST_OPERATION(RemoveTargetAware))

public:
    using LevelAwarenessType = Stealth::LevelAwarenessType;
    using TargetChange = std::pair<LevelAwarenessType, glm::vec3>;

    // ---- His life ----

    /// While he is not active he does nothing, and neither sees nor hears.
    void SetActive(bool flag);
    void OnMenuForceStart() { SetActive(true); }

    /// Puts him back where he began, alive and calm, without an event.
    void Respawn();

    /// Hides him. He stays active, but does nothing until he respawns.
    void Die();
    bool IsDead() const { return m_isDead; }

    /// Stuns him for so many unscaled seconds, and makes him forget his target. A stunned or dead guard takes no hit.
    void Damage(float stunTime);
    bool IsStunDamage() const { return m_mind.timeStunDamage > 0; }

    /// In simple mode he only runs to the targets that he is given: no senses, no attacks and no tasks.
    bool IsSimpleMode() const { return m_isSimpleMode; }
    void SetIsSimpleMode(bool isSimple) { m_isSimpleMode = isSimple; }

    /// Both only add a target to his sight.
    void SetPlayer(const Host::Ref<IStealthPlayer>& player) { AddSightTarget(player); }
    void AddSightTarget(const Host::Ref<ISightTarget>& target);

    // ---- Events. Each comes after the state that it tells of has been stored ----

    Host::Observable<bool> OnActiveChangedAsObservable() const { return m_subjectActiveChanged; }
    Host::Observable<TargetChange> OnTargetChangedAsObservable() const { return m_subjectTargetChanged; }
    Host::Observable<Host::Unit> OnDamagedAsObservable() const { return m_subjectDamaged; }
    Host::Observable<Host::Unit> OnDiedAsObservable() const { return m_subjectDied; }

    /// Once when he begins to warm up, and just before the shot.
    Host::Observable<Host::Unit> OnPreAttackAsObservable() const { return m_subjectPreAttack; }
    Host::Observable<Host::Unit> OnAttackAsObservable() const { return m_subjectAttack; }

    // ---- `IStealthEnemy` ----

    LevelAwarenessType CurrentAwareness() const override { return m_mind.awareness; }
    bool IsPlayerInSight() const override { return m_isPlayerInSight; }
    glm::vec3 PositionLastAware() const override { return m_positionLastAware; }
    bool SetTargetAware(const glm::vec3& position, LevelAwarenessType awareness, bool shouldEmitTargetChanged) override;
    bool SetTargetAware(const Host::Transform& target, LevelAwarenessType awareness, bool shouldEmitTargetChanged) {
        return SetTargetAware(target.Position(), awareness, shouldEmitTargetChanged);
    }
    void RemoveTargetAware() override;

    glm::vec3 Position() const override { return Place()->Position(); }
    bool IsTargetInClose() const override;
    bool IsPositionInClose(const glm::vec3& position) const override;
    bool IsMoveable() const override;
    bool IsStunAware() const override { return m_mind.timeStunAware > 0; }
    bool IsMoveAllowed() const override { return m_isMoveAllowed; }
    void SetIsMoveAllowed(bool isAllowed) override { m_isMoveAllowed = isAllowed; }

    bool TryAttack(const glm::vec3& position) override;
    bool IsAttackWarmup() const { return m_mind.timeWarmup >= m_maxWarmupAttack; }
    bool IsAttackInCooldown() const override { return m_mind.timeCooldown > 0; }
    bool IsShootAllowed() const override { return m_isShootAllowed; }
    void SetIsShootAllowed(bool isAllowed) override { m_isShootAllowed = isAllowed; }
    ShootTraceType BulletTraceMode() const override { return m_bulletTraceMode; }
    void SetBulletTraceMode(ShootTraceType mode) override { m_bulletTraceMode = mode; }

    void AddTask(int priority, std::shared_ptr<IEnemyTask> task) override;

private:
    /// A turn on the spot, which takes `m_turnDuration` however far it goes.
    struct Turn {
        glm::quat startRotation;
        float startTime;  // in seconds of the stealth clock
        glm::vec3 target;
    };

    /// All that a respawn forgets. Times are in seconds.
    struct Mind {
        LevelAwarenessType awareness = LevelAwarenessType::Missed;
        glm::vec3 distractReturnPosition{0};
        float timeStunAware = 0;  // the remaining unscaled time, as in the next two
        float timeStunDamage = 0;
        float timeDistract = 0;
        float timeLookingPlayer = 0;  // how long he has seen the player without a break
        float tracking = 0;           // falls from 1 to 0 while he follows a player whom he no longer sees
        float timeStopped = 0;        // how long he has stood at a target that alarmed him
        float timeWarmup = 0;
        float timeCooldown = 0;
        bool isWarmupRequested = false;  // in this frame
        bool hasAnnouncedAttack = false;
        std::optional<Turn> turn;
    };

    void OnStarted() override;
    void OnFrame() override;

    void LookForPlayer();
    void NoteSighting(const Host::Ref<ISightTarget>& target, bool isInSight);
    void Hear(const StealthSound& sound);
    void BreakOffAttack();
    void ShowBody(bool isShown) const;

    // The steps of a frame, in their order.
    void UpdateSimply();
    void UpdateFully();
    void WaitOutDistraction();
    void ReactToSight();
    glm::vec3 AimPosition() const;
    void HeadForTarget(float speed);
    void AdvanceWeapon();
    void GiveUpAtTarget();

    glm::vec3 LevelWayTo(const glm::vec3& point) const;
    void BeginTurnIfNeeded();
    void TurnToTarget();

    Host::Ref<BaseEnemyMovement> m_movement;
    Host::Ref<EnemyAttack> m_attack;
    Host::Ref<SightCalculator> m_sight;
    Host::Ref<StealthSoundListener> m_soundListener;
    Host::Ref<Host::StateAnimator> m_animator;
    std::vector<Host::Ref<Host::SceneObject>> m_objectsVisible;  // hidden while he is dead
    Host::Ref<StealthSound> m_soundDamage;                       // optional
    Host::Ref<StealthSound> m_soundDeath;

    // Times are in seconds, and speeds in metres per second.
    float m_stunLength = 1;  // how long he stands and listens after a noise
    float m_speedWalk = 1;
    float m_speedRun = 1;       // his speed in an attack, and in simple mode
    float m_speedLooking = 10;  // how fast he turns to his target, as the share of the remaining angle per second
    float m_attackTrackTimeMaxStanding = 10;  // how long he still follows a player whom he no longer sees
    float m_attackTrackTimeMaxCrouch = 1;     // the same, for a player who crouches
    float m_maxTimeAttackMode = 3;            // how long he stays suspicious once he has reached his target
    float m_turnDuration = 0.85f;
    float m_turnThreshold = 5;         // in degrees; he stops and turns to a new target at a greater angle
    float m_distanceClosing = 1;       // in metres; a target this near counts as reached
    float m_maxWarmupAttack = 1;       // how long he aims before he fires
    float m_frequenceAttack = 0.1f;    // the cooldown after a shot
    float m_attackDelayLength = 0.5f;  // how long he must have seen the player before he aims
    float m_distractLength = 1;
    glm::vec3 m_aimPlayerOffset{0};    // by how many metres he may misjudge where to run; his shots are exact
    float m_minimalOffsetRate = 0.2f;  // the least factor to which facing the player, or aiming, reduces that error

    Host::Ref<IStealthGameManager> m_stealthGameManager;
    Host::Ref<IStealthPlayer> m_player;

    Mind m_mind;
    glm::vec3 m_positionLastAware{0};
    Host::Pose m_initialPose;
    EnemyTaskContainer m_taskContainer{*this};
    ShootTraceType m_bulletTraceMode = ShootTraceType::Straight;
    bool m_isActive = false;
    bool m_isDead = false;
    bool m_isPlayerInSight = false;
    bool m_isSimpleMode = false;
    bool m_isMoveAllowed = true;
    bool m_isShootAllowed = true;

    Host::Subject<bool> m_subjectActiveChanged;
    Host::Subject<TargetChange> m_subjectTargetChanged;
    Host::Subject<Host::Unit> m_subjectDamaged;
    Host::Subject<Host::Unit> m_subjectDied;
    Host::Subject<Host::Unit> m_subjectPreAttack;
    Host::Subject<Host::Unit> m_subjectAttack;
};

/// Sets the cone of a guard's sight in every frame, by whether he is alarmed and whether the player crouches.
class SightController final : public Host::Component {
    HOST_TYPE(SightController, Host::Component, HOST_FIELD(m_defaultSightAngle), HOST_FIELD(m_sightOnAwareRate),
              HOST_FIELD(m_sightOnPlayerCrouch), HOST_FIELD(m_sight), HOST_FIELD(m_stealthEnemy), HOST_INJECT(m_player))

private:
    void OnStarted() override;
    void OnFrame() override;

    float m_defaultSightAngle = 0;    // in degrees to either side
    float m_sightOnAwareRate = 0;     // a factor on that angle while he is alarmed
    float m_sightOnPlayerCrouch = 0;  // a factor on that angle while the player crouches
    Host::Ref<SightCalculator> m_sight;
    Host::Ref<StealthEnemy> m_stealthEnemy;
    Host::Ref<IStealthPlayer> m_player;
};

}  // namespace Fennic::Solvane::Stealth
