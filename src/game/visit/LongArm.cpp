/*
 * In each frame without a loaded VR, puts the palm where a thick ray along the laser hits, or at a
 * fixed place by the hand.
 */
#include "game/visit/LongArm.h"

#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Queries.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane::Visit {

void LongArm::OnFrame() {
    if (!Platform::VRPlatformManager::Instance()->IsVRLoaded()) {
        m_palm->SetLocalPosition(PalmPosition());
    }
}

glm::vec3 LongArm::PalmPosition() const {
    constexpr glm::vec3 Holding{0.15f, -0.2f, 0.55f};
    constexpr float Kindness = 0.12f;  // to those who do not aim well
    // Comes before the cast, so that a held thing stays put instead of following whatever the
    // laser meets.
    if (Self()->Get<Host::Interactor>()->HasSelection()) {
        return Holding;
    }
    const auto laser = Self()->Get<Platform::HandTracker>()->Laser()->Place();
    const auto hit = Host::Physics::CastSphere({laser->Position(), laser->Forward()}, Kindness, m_reach,
                                               {m_layers, Host::Physics::Triggers::Ignore});
    // The hit is in world space, while `Holding` is already local.
    return hit ? Place()->PointToLocal(hit->point) : Holding;
}

}  // namespace Fennic::Solvane::Visit
