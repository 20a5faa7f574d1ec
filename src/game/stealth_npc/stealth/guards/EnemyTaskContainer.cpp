/*
 * Keeps a guard's tasks ordered by priority and runs one of them per frame. Run lets ChooseTask
 * settle the current task, then updates it and removes it once it is complete.
 */
#include "game/stealth_npc/stealth/guards/EnemyTaskContainer.h"

#include "game/stealth_npc/stealth/guards/IStealthEnemy.h"

#include <algorithm>

namespace Fennic::Solvane::Stealth {

void EnemyTaskContainer::AddTask(int priority, std::shared_ptr<IEnemyTask> task) {
    RemoveTaskAtPriority(priority);
    m_taskInfos.emplace(priority, std::move(task));
}

void EnemyTaskContainer::RemoveTaskAtPriority(int priority) {
    // Forgetting a removed current task makes its replacement start properly.
    if (const auto removed = m_taskInfos.extract(priority); removed && removed.mapped() == m_currentTask) {
        m_currentTask = nullptr;
    }
}

void EnemyTaskContainer::RemoveTask(const std::shared_ptr<IEnemyTask>& task) {
    const auto found = std::ranges::find(m_taskInfos, task, [](const auto& entry) { return entry.second; });
    if (found != m_taskInfos.end()) {
        RemoveTaskAtPriority(found->first);
    }
}

// While a task runs, the guard may publish events, and their listeners may replace that task. The copy keeps it alive.
void EnemyTaskContainer::Run() {
    ChooseTask();
    if (const auto task = m_currentTask) {
        task->UpdateTask(m_enemy);
        if (task->CheckConditionComplete(m_enemy)) {
            RemoveTask(task);
            // After Dispose the map no longer has the task, so RemoveTask finds nothing and leaves
            // the pointer set.
            m_currentTask = nullptr;
        }
    }
}

void EnemyTaskContainer::ChooseTask() {
    for (const auto& entry : m_taskInfos) {
        const auto task = entry.second;  // its start may remove it
        const bool canRun = task->CheckConditionUpdate(m_enemy);
        // True only on a change: a runnable task takes over, or the current one can no longer run.
        if (canRun != (task == m_currentTask)) {
            m_currentTask = canRun ? task : nullptr;
            m_enemy.ResetParameters();
            if (canRun) {
                task->OnStartTask(m_enemy);
            }
        }
        // Less urgent tasks are not asked. Leaving here also means that a start may change the map
        // without harming the loop.
        if (canRun) {
            return;
        }
    }
}

}  // namespace Fennic::Solvane::Stealth
