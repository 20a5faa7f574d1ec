/*
 * Puts things back in place and brings their bodies to rest. BaseReleaseRespawner runs a countdown
 * that restarts while its interactable is held; its subclasses record a pose at creation and
 * supply PutBack.
 */
#include "game/interaction/sockets/PositionRespawners.h"

#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"

namespace Fennic::Solvane::Interaction {
namespace {

void StopBodyOf(const Host::Transform& thing) {
    if (const auto body = thing.Self()->Get<Host::Body>()) {
        body->Stop();
    }
}

}  // namespace

void BaseReleaseRespawner::OnCreated() {
    if (!m_interactable) {
        m_interactable = Self()->Get<Host::Interactable>();
    }
}

void BaseReleaseRespawner::OnLateFrame() {
    if (!m_interactable) {
        return;
    }
    // With the default delay of 0.05 seconds and frames of 0.02, the time left after release goes
    // 0.03, 0.01, -0.01, so the third frame respawns.
    if (m_interactable->IsSelected()) {
        m_time = m_delaySeconds;
    } else if (m_time && (*m_time -= m_playTime.FrameTime()) <= 0) {
        // Cleared even if m_enable is off, so a missed respawn is not made up for later.
        m_time.reset();
        Respawn();
    }
}

void BaseReleaseRespawner::Respawn() {
    if (m_enable) {
        PutBack();
        StopBodyOf(*Place());
    }
}

void LocalPositionRespawner::OnCreated() {
    BaseReleaseRespawner::OnCreated();
    m_defaultLocalPose = Place()->LocalPose();
}

void OriginPositionRespawner::OnCreated() {
    BaseReleaseRespawner::OnCreated();
    SetRespawnPoint();
}

void SimplePositionRespawner::Respawn() {
    if (m_respawnTarget && m_respawnPoint) {
        m_respawnTarget->SetPose(m_respawnPoint->GetPose());
        StopBodyOf(*m_respawnTarget);
    }
}

}  // namespace Fennic::Solvane::Interaction
