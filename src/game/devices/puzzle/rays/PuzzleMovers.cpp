/*
 * Turns frame time into small relative moves along one axis. The movers track their own travel and
 * never read the pose back, so a move made by other code does not count towards their limits or
 * steps.
 */
#include "game/devices/puzzle/rays/PuzzleMovers.h"

#include "host/frame/Clock.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Puzzle {

glm::vec3 BasePuzzleMover::OnAxis(float amount) const {
    return {m_axis == Axis::X ? amount : 0, m_axis == Axis::Y ? amount : 0, m_axis == Axis::Z ? amount : 0};
}

// ---- Between two limits ----

void BasePuzzleLimitedMover::Deactivate() {
    m_isUpActive = false;
    m_isDownActive = false;
    m_isRequestStop = true;
}

void BasePuzzleLimitedMover::OnFrame() {
    if (m_isUpActive || m_isDownActive) {
        const auto [speed, downLimit, upLimit] = GetTrack();
        const float step = Host::Clock::FrameTime() * speed;
        // At 59.5 of 60 degrees, a step of 3 is cut: `next` is 60 and the part turns by only 0.5.
        const float next = m_isDownActive ? std::max(m_travel - step, downLimit) : std::min(m_travel + step, upLimit);
        MoveBy(OnAxis(next - std::exchange(m_travel, next)));
    } else if (std::exchange(m_isRequestStop, false)) {
        InvokeStoppedEvent();
    }
}

void PuzzleFreeRotater::MoveBy(const glm::vec3& step) {
    Place()->Turn(step);
}

void PuzzlePositionMover::MoveBy(const glm::vec3& step) {
    Place()->Translate(step);
}

// ---- In whole units ----

void PuzzleRotater::SetRotateActive(bool isActive) {
    m_isRequestActive = isActive;
    // Release does not clear `m_isActive`; `OnFrame` does so once the step is complete.
    m_isActive = m_isActive || isActive;
}

void PuzzleRotater::OnFrame() {
    if (!m_isActive) {
        return;
    }
    const float units = m_rotateTime > 0 ? std::min(Host::Clock::FrameTime() / m_rotateTime, 1.0f) : 1;
    float next = m_currentDegree + units * m_rotateUnit;
    // With 90 degrees in 0.5 seconds, a frame of 0.1 turns 18. Passing the target while held moves
    // it on by 90; after release, the turn is cut to end exactly on it.
    if (next > m_targetDegree && m_isRequestActive) {
        m_targetDegree += m_rotateUnit;
    } else if (next > m_targetDegree) {
        next = m_targetDegree;
        m_isActive = false;
        m_isStopped = true;
    }
    Place()->Turn(OnAxis(next - std::exchange(m_currentDegree, next)));

    if (constexpr float FullTurn = 360; m_targetDegree > FullTurn) {
        // Both values drop together, which keeps the rest of the step: 378 towards 450 becomes 18
        // towards 90.
        m_targetDegree -= FullTurn;
        m_currentDegree -= FullTurn;
    }
}

void PuzzleRotater::OnLateFrame() {
    // By now `OnFrame` has applied the last turn, so listeners find the part in its final pose.
    if (std::exchange(m_isStopped, false)) {
        InvokeStoppedEvent();
    }
}

}  // namespace Fennic::Solvane::Puzzle
