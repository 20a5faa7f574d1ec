/*
 * Adds up the time for which a tilted ray from the eye camera hits her gaze collider, and reports
 * a gaze once that reaches the set time.
 */
#include "game/stealth_npc/companion/LilyGazeChecker.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"
#include "host/picture/Camera.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Lily {

LilyGazeChecker::LilyGazeChecker(const Setting& setting) : m_setting(setting) {
    m_setting.gazeCollider->SetIsTrigger(true);
}

void LilyGazeChecker::Update(bool isEnable) {
    const bool counts = isEnable && IsGazeOnHer();
    // One frame that misses or is disabled clears the sum and the result: a look of 0.9 seconds, a
    // miss and another 0.9 seconds never reach a `gazeTime` of 1.
    m_timer = counts ? m_timer + Host::Clock::FrameTime() : 0;
    m_isGazed = counts && m_timer >= m_setting.gazeTime;
}

bool LilyGazeChecker::IsGazeOnHer() const {
    const Host::Transform& eye = *Platform::VRPlatformManager::Instance()->EyeCamera()->Place();
    const glm::vec3 gaze = Host::AxisRotation(m_setting.gazePitchOffset, eye.Right()) * eye.Forward();
    const auto hit = m_setting.gazeCollider->Cast({eye.Position(), gaze}, m_setting.maxDistance);
    return hit && hit->distance >= m_setting.minDistance;
}

}  // namespace Fennic::Solvane::Lily
