// A drone's turn on the spot, eased in and out, by the stealth clock:
//
//     m_turn.Begin(*Place());
//     if (m_turn.Advance(*Place(), wayToTarget, m_rotateDuration)) { Fire(); }       // in each frame
#pragma once

#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "host/tweens/Ease.h"

namespace Fennic::Solvane::Stealth {

/// Returns the progress, from 0 to 1, of something that began at `startTime` on the stealth clock. Without a duration
/// it is 1 at once.
inline float ProgressSince(float startTime, float duration) {
    return duration > 0 ? std::min((StealthTimeManager::Time() - startTime) / duration, 1.0f) : 1;
}

class TimedTurn {
public:
    void Begin(const Host::Transform& place) {
        m_startRotation = place.Rotation();
        m_startTime = StealthTimeManager::Time();
    }

    /// Turns towards a direction, which may change on the way. Returns true once the place faces it.
    bool Advance(Host::Transform& place, const glm::vec3& direction, float duration) const {
        const float progress = ProgressSince(m_startTime, duration);
        const float eased = Host::EaseValue(Host::Ease::InOutQuad, progress);
        place.SetRotation(Host::Slerp(m_startRotation, Host::LookRotation(direction), eased));
        return progress == 1;
    }

private:
    glm::quat m_startRotation{1, 0, 0, 0};
    float m_startTime = 0;
};

}  // namespace Fennic::Solvane::Stealth
