// The tasks that a guard performs while nothing has alarmed him, and the components with which a scene assigns them:
//
//     { "$type": "PatrolTaskComponent", "m_targetEnemy": "#watchman", "m_setAsDefault": true, "m_pathPointContainer": "#round" }
//
// A task without points, posts or looks does nothing.
#pragma once

#include "game/stealth_npc/stealth/guards/EnemyTaskContainer.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Stealth {

class EnemyDestructTarget;
class StealthEnemy;
class StealthPathPointContainer;

/// Walks a round, and waits at each point. It begins with a wait, and then goes to the point after the nearest one.
class EnemyTaskPatrol final : public IEnemyTask {
public:
    /// The wait is in seconds.
    EnemyTaskPatrol(float timeNextRandomWalk, Host::Ref<StealthPathPointContainer> pathPointContainer)
        : m_timeNextRandomWalk(timeNextRandomWalk), m_pathPointContainer(std::move(pathPointContainer)) {}

    bool CheckConditionUpdate(const IStealthEnemy& enemy) const override;
    void OnStartTask(IStealthEnemy& enemy) override;
    void UpdateTask(IStealthEnemy& enemy) override;

private:
    float m_timeNextRandomWalk;
    Host::Ref<StealthPathPointContainer> m_pathPointContainer;
    int m_pathTargetIndex = -1;
    float m_timeStopped = 0;
};

/// Goes to the nearest post, and looks from there at one thing after the other.
class EnemyTaskLookLoop final : public IEnemyTask {
public:
    struct ParamLook {
        HOST_TYPE(ParamLook, void, HOST_FIELD(LookTransform), HOST_FIELD(MaxTimeWait))

        Host::Ref<Host::Transform> LookTransform;
        float MaxTimeWait = 5;  // in seconds
    };

    struct ParamLookStanding {
        HOST_TYPE(ParamLookStanding, void, HOST_FIELD(StandTransform), HOST_FIELD(ParamLooks))

        Host::Ref<Host::Transform> StandTransform;
        std::vector<ParamLook> ParamLooks;
    };

    struct ParamLookLoop {
        HOST_TYPE(ParamLookLoop, void, HOST_FIELD(Stands))

        std::vector<ParamLookStanding> Stands;
    };

    /// `defaultMaxTimeNext` is the wait in seconds before the first look. When the task starts, that wait counts as
    /// over.
    EnemyTaskLookLoop(float defaultMaxTimeNext, ParamLookLoop parameters)
        : m_defaultMaxTimeNext(defaultMaxTimeNext), m_parameters(std::move(parameters)) {}

    bool CheckConditionUpdate(const IStealthEnemy& enemy) const override;
    void OnStartTask(IStealthEnemy& enemy) override;
    void UpdateTask(IStealthEnemy& enemy) override;

private:
    void LookAround(IStealthEnemy& enemy, const std::vector<ParamLook>& looks);

    float m_defaultMaxTimeNext;
    ParamLookLoop m_parameters;
    std::optional<std::size_t> m_currentStanding;
    std::optional<std::size_t> m_targetIndexLook;
    float m_timeStopped = 0;
};

/// Walks up to a target, and shoots until it is destroyed. A forced task runs regardless of what he has seen or heard.
class EnemyTaskDestruct final : public IEnemyTask {
public:
    EnemyTaskDestruct(Host::Ref<EnemyDestructTarget> target, bool isForceAction)
        : m_target(std::move(target)), m_isForceAction(isForceAction) {}

    bool CheckConditionUpdate(const IStealthEnemy& enemy) const override;
    bool CheckConditionComplete(const IStealthEnemy& enemy) const override;
    void UpdateTask(IStealthEnemy& enemy) override;

private:
    Host::Ref<EnemyDestructTarget> m_target;
    bool m_isForceAction;
};

// ---- Their components ----

class BaseTaskComponent : public Host::Component {
    HOST_TYPE(BaseTaskComponent, Host::Component, HOST_FIELD(m_targetEnemy), HOST_FIELD(m_priority),
              HOST_FIELD(m_setAsDefault), HOST_OPERATION(SetTask))

public:
    /// Gives the guard a new task, in place of the one with the same priority.
    void SetTask();

private:
    virtual std::shared_ptr<IEnemyTask> CreateTask() const = 0;
    void OnStarted() override;

    Host::Ref<StealthEnemy> m_targetEnemy;
    int m_priority = 0;           // a smaller number goes first
    bool m_setAsDefault = false;  // sets the task when the component starts
};

class PatrolTaskComponent final : public BaseTaskComponent {
    HOST_TYPE(PatrolTaskComponent, BaseTaskComponent, HOST_FIELD(m_timeNextRandomWalk),
              HOST_FIELD(m_pathPointContainer))

private:
    std::shared_ptr<IEnemyTask> CreateTask() const override;

    float m_timeNextRandomWalk = 1.5f;  // the seconds that he waits at each point
    Host::Ref<StealthPathPointContainer> m_pathPointContainer;
};

class LookLoopTaskComponent final : public BaseTaskComponent {
    HOST_TYPE(LookLoopTaskComponent, BaseTaskComponent, HOST_FIELD(m_maxTimeNext), HOST_FIELD(m_parameters))

private:
    std::shared_ptr<IEnemyTask> CreateTask() const override;

    float m_maxTimeNext = 3;
    EnemyTaskLookLoop::ParamLookLoop m_parameters;
};

class DestructTaskComponent final : public BaseTaskComponent {
    HOST_TYPE(DestructTaskComponent, BaseTaskComponent, HOST_FIELD(m_target), HOST_FIELD(m_forceActionMode))

private:
    std::shared_ptr<IEnemyTask> CreateTask() const override;

    Host::Ref<EnemyDestructTarget> m_target;
    bool m_forceActionMode = false;
};

}  // namespace Fennic::Solvane::Stealth
