/*
 * Moves a leader along a spline by a distance that only grows, while a small state machine decides
 * whether she walks. Each unpaused frame may switch between walking and waiting for the player,
 * and a walking frame then checks for the next wait point. `EndWait` releases her from such a
 * point, and the end of the path is final for her own movement.
 */
#include "game/stealth_npc/stealth/stages/tutorial/St00LilyMovement.h"

#include "foundation/math/SplinePath.h"
#include "game/stealth_npc/stealth/run/StealthPlayer.h"
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "game/stealth_npc/stealth/stages/tutorial/PlayIfSet.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Stealth {

void St00LilyMovement::EndWait(int index) {
    // Moving the index on keeps `StopAtWaitPoint` from stopping her again at a point she has
    // passed: after point 0, `EndWait(0)` makes point 1 the next.
    m_waitIndex = index + 1;
    m_state = State::Moving;
}

void St00LilyMovement::OnStarted() {
    Place()->SetPosition(m_path->GetPosition(0));
    Place()->LookAt(m_path->GetPosition(m_look));
}

void St00LilyMovement::OnFrame() {
    if (StealthTimeManager::IsPaused() || IsPlaying(m_waitRurSequence) || IsPlaying(m_restartSequence) ||
        IsPlaying(m_endSequence)) {
        return;
    }
    // A restart distance below the waiting distance leaves a gap between the two, so that she does
    // not switch back and forth at one boundary.
    if (m_state == State::WaitRur && IsPlayerWithin(m_restartDistance)) {
        m_state = State::Moving;
        PlayIfSet(m_restartSequence);
    } else if (m_state == State::Moving) {
        if (m_optionDontWaitRur || IsPlayerWithin(m_waitRurDistance)) {
            Move();
        } else {
            m_state = State::WaitRur;
            PlayIfSet(std::exchange(m_isWaitRurNormal, true) ? m_waitRurSequence : m_waiRurFirstSequence);
        }
        StopAtWaitPoint();
    }
}

bool St00LilyMovement::IsPlayerWithin(float distance) const {
    return glm::distance(m_player->TransformCenter()->Position(), Place()->Position()) < distance;
}

void St00LilyMovement::Accelerate() {
    const float change = m_accelaration * Host::Clock::FrameTime();
    const bool isHurrying = IsPlayerWithin(m_speedUpDistance);
    const bool isBraking = !isHurrying && m_currentSpeed > m_speed;
    // While braking, the cap stays at the maximum, or she would drop to walking speed at once.
    // With speeds 2 and 4 and a change of 1 per frame, she brakes 4, 3, 2 and then holds 2.
    const float cap = isHurrying || isBraking ? m_maxSpeed : m_speed;
    m_currentSpeed = Host::Clamp(m_currentSpeed + (isBraking ? -change : change), 0, cap);
}

void St00LilyMovement::Move() {
    Accelerate();
    const float length = m_path->Length();
    m_moveTime += Host::Clock::FrameTime();
    // The cap makes the distance exactly equal to the length at the end, which the test below
    // needs.
    m_currentDistance = std::min(m_currentDistance + m_currentSpeed * Host::Clock::FrameTime(), length);

    const float pace = m_maxSpeed > 0 ? std::min(m_currentSpeed / m_maxSpeed, 1.0f) : 0;
    const float bob = Host::Noise(m_moveTime * m_verticalNoiseSpeed, 0) * m_verticalNoiseAmmount * pace;
    Place()->SetPosition(m_path->GetPosition(m_currentDistance) + Host::Axis::Up * bob);
    // Near the end there is no path left to look ahead to, so she keeps her last direction.
    if (m_currentDistance < length - m_look) {
        Place()->LookAt(m_path->GetPosition(m_currentDistance + m_look));
    }
    if (m_currentDistance == length) {
        m_state = State::End;
        PlayIfSet(m_endSequence);
    }
}

// The state changes first, so that a sequence which ends at once can send her on.
void St00LilyMovement::StopAtWaitPoint() {
    const auto index = static_cast<std::size_t>(m_waitIndex);
    // The check for `End` keeps a wait point passed on the last step from replacing that state.
    if (m_state != State::End && index < m_lilyWaitPoints.size() && m_lilyWaitPoints[index] < m_currentDistance) {
        m_state = State::WaitEvent;
        PlayIfSet(m_waitEventSequence, m_waitIndex);
    }
}

}  // namespace Fennic::Solvane::Stealth
