// Brings an `InteractableObject` back to its home a moment after it was let go, unless a socket holds it by then. The
// home is the pose that it had at initialisation:
//
//     "m_IsRespawanable": true, "m_Respawn": {"m_Delay": 2}
#pragma once

#include "host/base/Pose.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <optional>

namespace Fennic::InteractableObject {

class InteractableObject;

class RespawnModule {
    HOST_TYPE(RespawnModule, void, HOST_FIELD(m_Delay), HOST_FIELD(m_ForceCancelStartDistance),
              HOST_FIELD(m_IsLocalRespawn))

public:
    /// Stores the owner's current pose as its home, and whether its body is kinematic.
    void Initialize(const Host::Ref<InteractableObject>& owner);

    void ResetRespawnPosition();

    /// Sets the home in the parent's space if `isLocal`, and otherwise the one in world space. The other does not
    /// change.
    void UpdateInitialPositionAndRotation(const glm::vec3& position, const glm::quat& rotation, bool isLocal);

    void LateUpdate();

    /// Puts the owner at its home in the world, or in its parent's space, at rest and as kinematic as it was.
    void Respawn() const;
    void LocalRespawn() const;

private:
    bool IsTooFarFromHome() const;
    void BringToRest() const;

    float m_Delay = 0.05f;                    // seconds from the release to the return
    float m_ForceCancelStartDistance = 0.3f;  // metres from home at which the object is taken back, if enabled
    bool m_IsLocalRespawn = false;            // the home is relative to the parent

    Host::Ref<InteractableObject> m_Owner;
    Host::Pose m_home;
    Host::Pose m_localHome;
    bool m_IsFirstKinematic = false;
    Host::PlayTime m_playTime;
    std::optional<float> m_RemainTime;  // seconds until the return; absent when none is due
};

}  // namespace Fennic::InteractableObject
