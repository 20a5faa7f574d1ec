// The interface through which tasks, displays and stages control and watch a guard. `StealthEnemy` implements it.
#pragma once

#include "game/stealth_npc/stealth/senses/ShootTraceType.h"

#include <glm/vec3.hpp>

#include <memory>

namespace Fennic::Solvane::Stealth {

class IEnemyTask;

/// How alarmed a guard is. A level gives way only to a higher one, or to a reset.
HOST_ENUM(LevelAwarenessType,
          Missed,    // he has no target
          Wander,    // a task has given him one
          Look,      // he has heard something
          Attack,    // he has seen the player, and chases him
          Distract,  // he has heard something during an attack; soon he goes back to `Look`
          Forced)    // a forced task has given him a target, and nothing else counts

class IStealthEnemy {
public:
    virtual ~IStealthEnemy() = default;

    // ---- What he knows ----

    virtual LevelAwarenessType CurrentAwareness() const = 0;
    bool IsTargetAvaiable() const { return CurrentAwareness() != LevelAwarenessType::Missed; }

    /// True while nothing has alarmed him.
    bool IsNormalMode() const { return CurrentAwareness() < LevelAwarenessType::Look; }

    virtual bool IsPlayerInSight() const = 0;

    /// His target, in the world. It stays when he loses interest.
    virtual glm::vec3 PositionLastAware() const = 0;

    /// Returns false, and changes nothing, for a level below his own. A change of the level is always published; a new
    /// target at the same level only with `shouldEmitTargetChanged`.
    virtual bool SetTargetAware(const glm::vec3& position, LevelAwarenessType awareness,
                                bool shouldEmitTargetChanged) = 0;

    /// Puts him back to `Missed`, and publishes that even if he was there.
    virtual void RemoveTargetAware() = 0;

    // ---- Walking ----

    virtual glm::vec3 Position() const = 0;
    virtual bool IsTargetInClose() const = 0;

    /// Whether the point is no farther from him than his closing distance.
    virtual bool IsPositionInClose(const glm::vec3& position) const = 0;

    /// False while he is stunned, turns, aims, recovers from a shot, or may not walk.
    virtual bool IsMoveable() const = 0;

    /// True while he stands and listens after a new suspicion.
    virtual bool IsStunAware() const = 0;

    virtual bool IsMoveAllowed() const = 0;
    virtual void SetIsMoveAllowed(bool isAllowed) = 0;

    /// Allows him to walk again, if a task has forbidden it.
    void ResetParameters() { SetIsMoveAllowed(true); }

    // ---- Shooting ----

    /// Attacks that point for one frame. Called in every frame, he first warms up and then fires. Returns true when he
    /// fires.
    virtual bool TryAttack(const glm::vec3& position) = 0;

    virtual bool IsAttackInCooldown() const = 0;
    virtual bool IsShootAllowed() const = 0;
    virtual void SetIsShootAllowed(bool isAllowed) = 0;

    /// A stored value without effect. His `EnemyAttack` decides how his shots fly.
    virtual ShootTraceType BulletTraceMode() const = 0;
    virtual void SetBulletTraceMode(ShootTraceType mode) = 0;

    // ---- Tasks ----

    /// Replaces the task of this priority. A smaller number goes first.
    virtual void AddTask(int priority, std::shared_ptr<IEnemyTask> task) = 0;
};

}  // namespace Fennic::Solvane::Stealth
