/*
 * Decides where a guard goes or looks by giving him targets through IStealthEnemy; the tasks do
 * not move him themselves. EnemyTaskContainer asks a task whether it can run, starts it and
 * updates it, while the components build the tasks and hand them to the guard. The patrol and the
 * look loop run only in normal mode, and choose the nearest point or post again whenever they
 * start.
 */
#include "game/stealth_npc/stealth/guards/EnemyTasks.h"

#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "game/stealth_npc/stealth/ways/Nearest.h"
#include "game/stealth_npc/stealth/ways/StealthPathPointContainer.h"
#include "host/frame/Clock.h"

namespace Fennic::Solvane::Stealth {

using enum LevelAwarenessType;

// ---- The patrol ----

bool EnemyTaskPatrol::CheckConditionUpdate(const IStealthEnemy& enemy) const {
    return enemy.IsNormalMode();
}

void EnemyTaskPatrol::OnStartTask(IStealthEnemy& enemy) {
    if (m_pathPointContainer) {
        float distance = 0;
        // Only the index is of use. UpdateTask adds one before it walks, so with point 2 nearest,
        // the first goal is point 3.
        m_pathPointContainer->FindNearest(enemy.Position(), m_pathTargetIndex, distance);
    }
}

void EnemyTaskPatrol::UpdateTask(IStealthEnemy& enemy) {
    if (!m_pathPointContainer || m_pathPointContainer->Count() == 0 || !enemy.IsTargetInClose()) {
        // Time on the way does not count towards the wait.
        m_timeStopped = 0;
        return;
    }
    m_timeStopped += Host::Clock::FrameTime();
    if (m_timeStopped >= m_timeNextRandomWalk) {
        m_timeStopped = 0;
        m_pathTargetIndex = m_pathPointContainer->GetIndexRepeated(m_pathTargetIndex + 1);
        const glm::vec3 next = m_pathPointContainer->GetPoint(m_pathTargetIndex)->Position();
        enemy.RemoveTargetAware();
        enemy.SetTargetAware(next, Wander, false);
    }
}

// ---- The look loop ----

bool EnemyTaskLookLoop::CheckConditionUpdate(const IStealthEnemy& enemy) const {
    return enemy.IsNormalMode();
}

void EnemyTaskLookLoop::OnStartTask(IStealthEnemy& enemy) {
    const auto positionOf = [](const ParamLookStanding& post) { return post.StandTransform->Position(); };
    const int nearest = IndexOfNearest(m_parameters.Stands, enemy.Position(), positionOf);
    // Without posts the index is negative, m_currentStanding stays empty, and UpdateTask does
    // nothing.
    if (nearest >= 0) {
        m_currentStanding = static_cast<std::size_t>(nearest);
        m_targetIndexLook.reset();
        // The wait is already full, so the first look comes as soon as he is at his post.
        m_timeStopped = m_defaultMaxTimeNext;
        enemy.SetTargetAware(positionOf(m_parameters.Stands[*m_currentStanding]), Wander, false);
    }
}

void EnemyTaskLookLoop::UpdateTask(IStealthEnemy& enemy) {
    if (!m_currentStanding) {
        return;
    }
    const ParamLookStanding& post = m_parameters.Stands[*m_currentStanding];
    const bool isAtPost = enemy.IsPositionInClose(post.StandTransform->Position());
    // At the post he may not move, because the things he looks at are set as targets too and he
    // would otherwise walk to them.
    enemy.SetIsMoveAllowed(!isAtPost);
    if (!isAtPost) {
        enemy.SetTargetAware(post.StandTransform->Position(), Wander, false);
    } else if (!post.ParamLooks.empty()) {
        LookAround(enemy, post.ParamLooks);
    }
}

void EnemyTaskLookLoop::LookAround(IStealthEnemy& enemy, const std::vector<ParamLook>& looks) {
    m_timeStopped += Host::Clock::FrameTime();
    // Each look has its own wait. With waits of 2 and 5 seconds, he turns to the second thing
    // after 2 seconds and back to the first after 5 more.
    if (m_timeStopped >= (m_targetIndexLook ? looks[*m_targetIndexLook].MaxTimeWait : m_defaultMaxTimeNext)) {
        m_timeStopped = 0;
        // The caller has ruled out an empty list, which the remainder and the index rely on.
        m_targetIndexLook = m_targetIndexLook ? (*m_targetIndexLook + 1) % looks.size() : 0;
        enemy.SetTargetAware(looks[*m_targetIndexLook].LookTransform->Position(), Wander, false);
    }
}

// ---- The destruction ----

bool EnemyTaskDestruct::CheckConditionUpdate(const IStealthEnemy& enemy) const {
    return m_isForceAction || enemy.IsNormalMode();
}

bool EnemyTaskDestruct::CheckConditionComplete(const IStealthEnemy& /*enemy*/) const {
    // A task without a target counts as complete, so the container drops it.
    return !m_target || m_target->IsDestructed();
}

void EnemyTaskDestruct::UpdateTask(IStealthEnemy& enemy) {
    // The container updates a task before it asks whether it is complete, so the target can still
    // be null here.
    if (m_target) {
        const glm::vec3 target = m_target->Position();
        // The target is set again in each update, so he follows one that moves. BaseEnemyWatcher
        // treats Forced as no news.
        enemy.SetTargetAware(target, m_isForceAction ? Forced : Wander, true);
        enemy.TryAttack(target);
    }
}

// ---- Their components ----

void BaseTaskComponent::SetTask() {
    // Each call makes a fresh task, so progress in a replaced one is lost. If two components give
    // one guard tasks of equal priority, the later call wins.
    m_targetEnemy->AddTask(m_priority, CreateTask());
}

void BaseTaskComponent::OnStarted() {
    if (m_setAsDefault) {
        SetTask();
    }
}

std::shared_ptr<IEnemyTask> PatrolTaskComponent::CreateTask() const {
    return std::make_shared<EnemyTaskPatrol>(m_timeNextRandomWalk, m_pathPointContainer);
}

std::shared_ptr<IEnemyTask> LookLoopTaskComponent::CreateTask() const {
    // The task gets its own copy of the parameters, so later changes to the component reach only
    // tasks made after them.
    return std::make_shared<EnemyTaskLookLoop>(m_maxTimeNext, m_parameters);
}

std::shared_ptr<IEnemyTask> DestructTaskComponent::CreateTask() const {
    return std::make_shared<EnemyTaskDestruct>(m_target, m_forceActionMode);
}

}  // namespace Fennic::Solvane::Stealth
