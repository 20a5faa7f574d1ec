/*
 * Feeds a walker the points of a found path one by one, and then the goal itself.
 * `SetTargetPosition` stores path and goal and picks the first point; `OnFrame` moves the index on
 * whenever the walker comes within the stopping distance. An index equal to the path's size stands
 * for the goal, and reaching that clears the path. The goal outlives the path, so that the same
 * target does not start a new search.
 */
#include "game/stealth_npc/stealth/ways/EnemyMovement.h"

#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "game/stealth_npc/stealth/ways/StealthPathFinder.h"
#include "host/navigation/PathWalker.h"

namespace Fennic::Solvane::Stealth {

// ---- The walker ----

bool EnemyMovement::IsTargetInClose() const {
    // The stored path must be empty too, because coming close to a point in between is not an
    // arrival.
    return m_currentPath.empty() && (!m_nmAgent->HasPath() || m_nmAgent->RemainingDistance() <= StoppingDistance());
}

float EnemyMovement::Speed() const {
    return m_nmAgent->Speed();
}

void EnemyMovement::SetSpeed(float speed) {
    m_nmAgent->SetSpeed(speed);
}

glm::vec3 EnemyMovement::AgentVelocity() const {
    return m_nmAgent->Velocity();
}

float EnemyMovement::StoppingDistance() const {
    return m_nmAgent->StoppingDistance();
}

void EnemyMovement::SetStoppingDistance(float distance) {
    m_nmAgent->SetStoppingDistance(distance);
}

bool EnemyMovement::IsAgentStop() const {
    return m_nmAgent->IsStopped();
}

void EnemyMovement::SetIsAgentStop(bool isStopped) {
    m_nmAgent->SetIsStopped(isStopped);
    if (isStopped) {
        m_nmAgent->SetVelocity({});
    }
}

void EnemyMovement::SetPositionAndRotation(const glm::vec3& position, const glm::quat& rotation) {
    SetPosition(position);
    Place()->SetRotation(rotation);
}

void EnemyMovement::SetPosition(const glm::vec3& position) {
    m_nmAgent->Warp(position);
    Place()->SetPosition(position);
    m_goalPosition.reset();  // or he would never walk back to a post that he has been moved away from
}

// ---- The way ----

void EnemyMovement::SetTargetPosition(const glm::vec3& position) {
    const glm::vec3 own = Place()->Position();
    if (IsWithinStoppingDistance(own, position)) {
        return ClearPath();
    }
    // Compares with the goal of the last search, not of the last call, so small shifts add up.
    // With a stopping distance of 0.5 and a target that moves 0.2 per call, the third call
    // searches again.
    if (m_goalPosition && IsWithinStoppingDistance(position, *m_goalPosition)) {
        return;
    }
    m_goalPosition = position;
    const auto path = m_pathFinder->GetPath(own, position);
    if (path.empty()) {
        return ClearPath();
    }
    m_currentPath.assign(path.begin(), path.end());
    // Skips the first point when he is already nearer to the second than the first is, which saves
    // him a walk back. With points at 0 and 10, a guard at 4 is 6 away from the second and starts
    // there; one at -3 is 13 away and starts at the first.
    const bool isPastFirst = path.size() > 1 && glm::distance(path[1], own) < glm::distance(path[1], path[0]);
    m_currentIndex = isPastFirst ? 1 : 0;
    if (path.size() == 1) {
        HeadForCurrentPoint();
    } else {
        m_nmAgent->SetDestination(path[m_currentIndex]);
    }
}

void EnemyMovement::ClearPath() {
    m_nmAgent->ResetPath();
    m_currentPath.clear();
    m_currentIndex = 0;
}

void EnemyMovement::OnStarted() {
    m_nmAgent->SetTurnsItself(false);
}

void EnemyMovement::OnFrame() {
    if (StealthTimeManager::IsPaused() || IsAgentStop() || m_nmAgent->RemainingDistance() > StoppingDistance()) {
        return;
    }
    // Without this, the index could run past the goal, and `HeadForCurrentPoint` would read a goal
    // that `SetPosition` has reset.
    if (m_currentIndex == m_currentPath.size() || !m_goalPosition) {
        return ClearPath();
    }
    ++m_currentIndex;
    HeadForCurrentPoint();
}

bool EnemyMovement::IsWithinStoppingDistance(const glm::vec3& one, const glm::vec3& other) const {
    return glm::distance(one, other) < StoppingDistance();
}

// Sends him to the current point of the path, or to the goal after the last one. The last point is skipped when the
// goal is nearer.
void EnemyMovement::HeadForCurrentPoint() {
    const glm::vec3 own = Place()->Position();
    const glm::vec3 goal = *m_goalPosition;
    if (m_currentIndex == m_currentPath.size()) {
        return m_nmAgent->SetDestination(goal);
    }
    const glm::vec3 point = m_currentPath[m_currentIndex];
    const bool isLast = m_currentIndex + 1 == m_currentPath.size();
    if (isLast && IsWithinStoppingDistance(own, goal)) {
        return ClearPath();
    }
    // With the last point 6 away and the goal 4 away, he goes straight to the goal. The index
    // still names the last point then, so on arrival `OnFrame` sends him to the goal once more
    // before it clears the path.
    m_nmAgent->SetDestination(isLast && glm::distance(own, point) > glm::distance(own, goal) ? goal : point);
}

}  // namespace Fennic::Solvane::Stealth
