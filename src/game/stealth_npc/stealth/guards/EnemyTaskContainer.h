// The tasks of one guard. In each frame he does the most urgent one that can run:
//
//     tasks.AddTask(1, std::make_shared<EnemyTaskPatrol>(1.5f, round));
//     tasks.Run();
#pragma once

#include <map>
#include <memory>

namespace Fennic::Solvane::Stealth {

class IStealthEnemy;

class IEnemyTask {
public:
    virtual ~IEnemyTask() = default;

    /// Whether it can run now.
    virtual bool CheckConditionUpdate(const IStealthEnemy& enemy) const = 0;

    /// Whether it is finished, and shall be removed.
    virtual bool CheckConditionComplete(const IStealthEnemy& /*enemy*/) const { return false; }

    /// Called each time it becomes the current task. There is no call when another task takes its place.
    virtual void OnStartTask(IStealthEnemy& /*enemy*/) {}

    virtual void UpdateTask(IStealthEnemy& enemy) = 0;
};

class EnemyTaskContainer {
public:
    explicit EnemyTaskContainer(IStealthEnemy& enemy) : m_enemy(enemy) {}

    /// Replaces the task of this priority. A smaller number goes first.
    void AddTask(int priority, std::shared_ptr<IEnemyTask> task);

    /// Both do nothing when there is no such task.
    void RemoveTaskAtPriority(int priority);
    void RemoveTask(const std::shared_ptr<IEnemyTask>& task);

    void Run();

    /// The next `Run` starts the task anew, if it can still run.
    void CancelCurrentTask() { m_currentTask = nullptr; }

    /// Removes all tasks. The current one goes on until it is finished.
    void Dispose() { m_taskInfos.clear(); }

private:
    void ChooseTask();

    IStealthEnemy& m_enemy;
    std::map<int, std::shared_ptr<IEnemyTask>> m_taskInfos;  // by priority
    std::shared_ptr<IEnemyTask> m_currentTask;
};

}  // namespace Fennic::Solvane::Stealth
