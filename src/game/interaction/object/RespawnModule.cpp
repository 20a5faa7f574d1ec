/*
 * Brings an object back to a stored pose once a countdown runs out. `Initialize` must come first,
 * because everything else goes through the owner that it stores. `LateUpdate` then drives the
 * module: it may force a release by distance, and after that it refills or runs down the countdown
 * and picks the world or the local home.
 */
#include "game/interaction/object/RespawnModule.h"

#include "game/interaction/object/InteractableObject.h"
#include "host/physics/Body.h"

namespace Fennic::InteractableObject {

void RespawnModule::Initialize(const Host::Ref<InteractableObject>& owner) {
    m_Owner = owner;
    ResetRespawnPosition();
    // Read once, before any grab can change the flag; `ResetRespawnPosition` moves the home but
    // leaves this value alone.
    m_IsFirstKinematic = owner->Rigidbody()->IsKinematic();
}

void RespawnModule::ResetRespawnPosition() {
    m_home = m_Owner->Place()->GetPose();
    m_localHome = m_Owner->Place()->LocalPose();
}

void RespawnModule::UpdateInitialPositionAndRotation(const glm::vec3& position, const glm::quat& rotation,
                                                     bool isLocal) {
    (isLocal ? m_localHome : m_home) = {position, rotation};
}

void RespawnModule::LateUpdate() {
    if (m_Owner->IsForceSelectCancellableFromDistance() && IsTooFarFromHome()) {
        m_Owner->ForceSelectCancel();
        if (!m_Owner) {
            return;  // a listener has answered the release by destroying it
        }
        m_Owner->GetGrabModule().CancelThrow();
        Respawn();
    }
    if (m_Owner->IsSelected()) {
        // With a delay of 2 the count stays at 2 while the object is selected, and frame times are
        // subtracted from the first unselected frame on.
        m_RemainTime = m_Delay;
    } else if (m_RemainTime && (*m_RemainTime -= m_playTime.FrameTime()) <= 0) {
        // Cleared first, so that one release leads to one return.
        m_RemainTime.reset();
        m_IsLocalRespawn ? LocalRespawn() : Respawn();
    }
}

bool RespawnModule::IsTooFarFromHome() const {
    return glm::distance(m_Owner->Place()->Position(), m_home.position) >= m_ForceCancelStartDistance;
}

void RespawnModule::Respawn() const {
    BringToRest();
    m_Owner->Place()->SetPose(m_home);
}

void RespawnModule::LocalRespawn() const {
    BringToRest();
    m_Owner->Place()->SetLocalPose(m_localHome);
}

// It may have been thrown a moment ago.
void RespawnModule::BringToRest() const {
    m_Owner->Rigidbody()->SetIsKinematic(m_IsFirstKinematic);
    m_Owner->Rigidbody()->Stop();
}

}  // namespace Fennic::InteractableObject
